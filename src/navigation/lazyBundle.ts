/**
 * Everything that the launch screen doesn't need. On the web it is one chunk, fetched after the launch screen has
 * rendered; on phones it is part of the app's bundle.
 */
export { RootNavigator } from './RootNavigator';
export { Screens } from './Screens';
