import type { ViewStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/**
 * The style of a background whose colour changes from top to bottom, such as `verticalGradient('white', 'black')`. The property
 * has one name in browsers and another one in React Native.
 */
export const verticalGradient = (...stops: string[]): ViewStyle => ({
  [isWeb ? 'backgroundImage' : 'experimental_backgroundImage']: `linear-gradient(${stops.join(', ')})`,
});
