import { Dimensions, Platform } from 'react-native';

import { WEB_MAX_WIDTH } from '@/core/config/constants';
import { isWeb } from '@/core/config/platformFlags';

const DEFAULT_HEIGHT = '186';

/** Removes the name of the placement, which is for internal use: "Spring sale_home" becomes "Spring sale". */
export const slicingAdsTitle = (title: string): string => title.split('_')[0]!;

/**
 * Returns the height of an ad that is as wide as the app. `size` is the ad's original size, such as "360*186" for a
 * phone of the usual width.
 */
export function slicingAdsHeightSize(size?: string): number {
  const originalHeight = Number(size?.split('*')[1] || DEFAULT_HEIGHT);
  const originalWidth = Platform.OS === 'android' ? 360 : 375;
  const windowWidth = Dimensions.get('window').width;
  const appWidth = isWeb ? Math.min(windowWidth, WEB_MAX_WIDTH) : windowWidth;
  return Math.round((originalHeight * appWidth) / originalWidth);
}
