import type { ViewStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/** A background whose colour changes from top to bottom. `verticalGradient('white', 'black')` is white at the top. */
export const verticalGradient = (...stops: string[]): ViewStyle => ({
  [isWeb ? 'backgroundImage' : 'experimental_backgroundImage']: `linear-gradient(${stops.join(', ')})`,
});
