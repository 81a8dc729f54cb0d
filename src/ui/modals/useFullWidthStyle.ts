import { useWindowDimensions, type ViewStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useScreenSize } from '@/ui/layout/useScreenSize';

/**
 * The style of a sheet that has the width of the app. On phones that is the whole screen. In a wide browser window, the
 * app is a column in the middle, and the sheet gets the width and the position of this column.
 */
export function useFullWidthStyle(): { fullWidthStyle: ViewStyle } {
  const { width: windowWidth } = useWindowDimensions();
  const { width: columnWidth } = useScreenSize();
  if (!isWeb) return { fullWidthStyle: { margin: 0 } };
  return { fullWidthStyle: { margin: 0, maxWidth: columnWidth, left: windowWidth / 2 - columnWidth / 2 } };
}
