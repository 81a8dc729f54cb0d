import { Platform } from 'react-native';

/** Selects the branches of the web build. */
export const isWeb = Platform.OS === 'web';
