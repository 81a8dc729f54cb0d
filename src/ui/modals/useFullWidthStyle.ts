import { useWindowDimensions, type ViewStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useScreenSize } from '@/ui/layout/useScreenSize';

/** The style of a sheet that is as wide as the app. In a wide browser window, the app is a column in the middle. */
export function useFullWidthStyle(): { fullWidthStyle: ViewStyle } {
  const { width: windowWidth } = useWindowDimensions();
  const { width: columnWidth } = useScreenSize();
  if (!isWeb) return { fullWidthStyle: { margin: 0 } };
  return { fullWidthStyle: { margin: 0, maxWidth: columnWidth, left: windowWidth / 2 - columnWidth / 2 } };
}
