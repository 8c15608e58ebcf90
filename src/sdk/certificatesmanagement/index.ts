import { defineClient, defineModels, defineWaiter } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const CertificatesManagementWaiter = defineWaiter({}, { states: {} });
export const CertificatesManagementClient = defineClient({}, { name: 'CertificatesManagementClient', host: 'certificatesmanagement', version: '', models, waiter: CertificatesManagementWaiter });
