import type { ViewStyle } from 'react-native';

import { Colors } from '@/core/theme';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { useWebDevice } from '@/ui/layout/useWebDevice';

// "Hot keys" are no keys of a keyboard, but the large shortcut tiles at the top of the home screen. They open the main
// features.

/** The space between two hot keys, in points. */
export const HOT_KEY_GAP = 10;

export const cardStyle: ViewStyle = {
  borderRadius: 12,
  backgroundColor: Colors.base.white,
  boxShadow: '0 0 1px rgba(0, 0, 0, 0.16), 0 2px 10px rgba(0, 0, 0, 0.07)',
};

/** The width from which a screen counts as wide, in points. */
const WIDE_SCREEN_WIDTH = 640;

/** True on tablets and in wide browser windows, where the hot keys have larger texts and pictures. */
export const useIsWideScreen = (): boolean => useScreenSize().width >= WIDE_SCREEN_WIDTH;

/** Returns the size of a hot key (a shortcut tile on the home screen), and the width of a row of two tiles. */
export function useHotKeySize() {
  const { width: screenWidth } = useScreenSize();
  const { isPcWeb } = useWebDevice();
  const isWide = useIsWideScreen();
  const isNarrow = useIsNarrow();
  const marginsAndGap = isPcWeb ? 50 : 60;
  const halfRowWidth = (screenWidth - marginsAndGap) / 2;
  const rowWidth = 2 * halfRowWidth + HOT_KEY_GAP;
  // If the user has enlarged the page, a row has space for only one tile.
  if (isNarrow) return { width: rowWidth, height: 130, rowWidth };
  return { width: halfRowWidth, height: isPcWeb || isWide ? 174 : halfRowWidth, rowWidth };
}
