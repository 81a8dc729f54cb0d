import { Dimensions, Platform } from 'react-native';

import { WEB_MAX_WIDTH } from '@/core/config/constants';
import { isWeb } from '@/core/config/platformFlags';

const DEFAULT_HEIGHT = '186';

/** Titles read <name>_<placement>: only the name is for the reader. */
export const slicingAdsTitle = (title: string): string => title.split('_')[0]!;

/** The height for a size such as "360*186", which was drawn for a phone of the usual width. */
export function slicingAdsHeightSize(size?: string): number {
  const drawnHeight = Number(size?.split('*')[1] || DEFAULT_HEIGHT);
  const { width } = Dimensions.get('window');
  const drawnWidth = Platform.OS === 'android' ? 360 : 375;
  return Math.round((drawnHeight * (isWeb ? Math.min(width, WEB_MAX_WIDTH) : width)) / drawnWidth);
}
