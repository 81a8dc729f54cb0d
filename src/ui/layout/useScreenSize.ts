import { useWindowDimensions, type ViewStyle } from 'react-native';

import { PADDING_X, WEB_MAX_WIDTH } from '@/core/config/constants';
import { isWeb } from '@/core/config/platformFlags';

/** The style of the app's outer frame. The app fills a phone or a tablet. In a wide browser window it is a column. */
export const appColumn: ViewStyle = {
  width: '100%',
  maxWidth: isWeb ? WEB_MAX_WIDTH : undefined,
  alignSelf: 'center',
};

/**
 * Returns the size of the app's screens. In a wide browser window, the app is only a column in the middle. With
 * `hasMargin`, the width is that of the content between the usual margins.
 */
export function useScreenSize(hasMargin = false) {
  const { width, height } = useWindowDimensions();
  const appWidth = isWeb ? Math.min(width, WEB_MAX_WIDTH) : width;
  return { width: appWidth - (hasMargin ? PADDING_X : 0), height };
}
