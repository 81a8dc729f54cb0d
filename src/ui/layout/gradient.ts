import type { ViewStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/** A background that runs from top to bottom. Phones and browsers know it under different names. */
export const gradient = (...stops: string[]): ViewStyle => ({
  [isWeb ? 'backgroundImage' : 'experimental_backgroundImage']: `linear-gradient(${stops.join(', ')})`,
});
