/**
 * All that may follow the first page: the pages and the session around them. A phone has it at hand; a browser loads
 * it in one piece, when the first page stands there.
 */
export { RootNavigator } from './RootNavigator';
export { Screens } from './Screens';
