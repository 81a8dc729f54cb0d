import type { ViewStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/**
 * The style of a background whose colour changes from top to bottom, such as `gradient('white', 'black')`. The property
 * has one name in browsers and another one in React Native.
 */
export const gradient = (...stops: string[]): ViewStyle => ({
  [isWeb ? 'backgroundImage' : 'experimental_backgroundImage']: `linear-gradient(${stops.join(', ')})`,
});
