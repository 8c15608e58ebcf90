import { defineClient, defineModels, defineWaiter } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const DataLabelingWaiter = defineWaiter({}, { states: {} });
export const DataLabelingClient = defineClient({}, { name: 'DataLabelingClient', host: 'datalabelingservicedataplane', version: '', models, waiter: DataLabelingWaiter });
