import { Dimensions } from 'react-native';

const { width, height } = Dimensions.get('window');

/** The size of the area that the app fills, measured at start-up. */
export const appWindow = { width, height };
