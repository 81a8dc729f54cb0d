import { useWindowDimensions, type ViewStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useScreenSize } from '@/ui/layout/useScreenSize';

/** As wide as the phone; on the web build as wide as the app's column and in line with it. */
export function useFullWidthStyle(): { fullWidthStyle: ViewStyle } {
  const { width: pageWidth } = useWindowDimensions();
  const { width } = useScreenSize();
  if (!isWeb) return { fullWidthStyle: { margin: 0 } };
  return { fullWidthStyle: { margin: 0, maxWidth: width, left: pageWidth / 2 - width / 2 } };
}
