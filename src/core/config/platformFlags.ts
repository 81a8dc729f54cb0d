import { Platform } from 'react-native';

/** True in a browser, false in the phone apps. The value is known at build time, so unused code is left out. */
export const isWeb = Platform.OS === 'web';
