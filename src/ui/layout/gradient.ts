import type { ViewStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/**
 * Returns the style of a background whose colour changes from top to bottom. For example, it is white at the top and
 * black at the bottom with `verticalGradient('white', 'black')`. The style property has different names in browsers and
 * in React Native.
 */
export const verticalGradient = (...stops: string[]): ViewStyle => ({
  [isWeb ? 'backgroundImage' : 'experimental_backgroundImage']: `linear-gradient(${stops.join(', ')})`,
});
