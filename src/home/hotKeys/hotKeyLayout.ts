import type { ViewStyle } from 'react-native';

import { Colors } from '@/core/theme';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { useWebDevice } from '@/ui/layout/useWebDevice';

export const HOT_KEY_GAP = 10;

export const cardStyle: ViewStyle = {
  borderRadius: 12,
  backgroundColor: Colors.base.white,
  boxShadow: '0 0 1px rgba(0, 0, 0, 0.16), 0 2px 10px rgba(0, 0, 0, 0.07)',
};

const WIDE_SCREEN_WIDTH = 640;

/** Whether the keys take their desktop sizes: on tablets too, and not in a narrow window of a desktop browser. */
export const useIsWideScreen = (): boolean => useScreenSize().width >= WIDE_SCREEN_WIDTH;

/** The size of a main hot key, and the width of a row of two. On an enlarged page each has a row of its own. */
export function useHotKeySize() {
  const { width: screenWidth } = useScreenSize();
  const { isPcWeb } = useWebDevice();
  const isWide = useIsWideScreen();
  const isNarrow = useIsNarrow();
  const width = (screenWidth - (isPcWeb ? 50 : 60)) / 2;
  const rowWidth = 2 * width + HOT_KEY_GAP;
  if (isNarrow) return { width: rowWidth, height: 130, rowWidth };
  return { width, height: isPcWeb || isWide ? 174 : width, rowWidth };
}
