import { defineModels } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};
