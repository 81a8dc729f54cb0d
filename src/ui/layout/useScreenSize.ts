import { useWindowDimensions, type ViewStyle } from 'react-native';

import { PADDING_X, WEB_MAX_WIDTH } from '@/core/config/constants';
import { isWeb } from '@/core/config/platformFlags';

/** Phones and tablets show the app from edge to edge, and wide windows of a browser as a column in their middle. */
export const appColumn: ViewStyle = {
  width: '100%',
  maxWidth: isWeb ? WEB_MAX_WIDTH : undefined,
  alignSelf: 'center',
};

/** The size that screens lay themselves out at, on request less the margins at both sides. */
export function useScreenSize(hasMargin = false) {
  const { width, height } = useWindowDimensions();
  const contentWidth = isWeb ? Math.min(width, WEB_MAX_WIDTH) : width;
  return { width: contentWidth - (hasMargin ? PADDING_X : 0), height };
}
