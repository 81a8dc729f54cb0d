import type { ViewStyle } from 'react-native';

import { Colors } from '@/core/theme';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { useWebDevice } from '@/ui/layout/useWebDevice';

export const GUTTER = 10;

export const cardStyle: ViewStyle = {
  borderRadius: 12,
  backgroundColor: Colors.base.white,
  boxShadow: '0 0 1px rgba(0, 0, 0, 0.16), 0 2px 10px rgba(0, 0, 0, 0.07)',
};

const NARROWEST_DESKTOP = 640;

/** Whether texts and pictures take their desktop sizes. In a narrow window they would run into each other. */
export function useIsDesktop(): boolean {
  const { width } = useScreenSize();
  return useWebDevice().isPcWeb && width >= NARROWEST_DESKTOP;
}

/** The size of a main hot key, and the width of a row of two. */
export function useTileSize() {
  const { width: screenWidth } = useScreenSize();
  const { isPcWeb } = useWebDevice();
  const width = (screenWidth - (isPcWeb ? 50 : 60)) / 2;
  return { width, height: isPcWeb ? 174 : width, rowWidth: 2 * width + GUTTER };
}
