import type { ReactNode } from 'react';
import { View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { BOTTOM_POPUP_HEIGHT } from '@/ui/modals/BottomPopup';
import { HEADER_HEIGHT } from '@/ui/modals/selectSheetParts';

import { SELECTOR_HEIGHT } from './SelectorBreadcrumb';

/** The part of a sheet below its header and breadcrumb. In a browser, it gets the rest of the sheet's height. */
export function SelectSheetScrollArea({ children }: { children: ReactNode }) {
  const { height } = useScreenSize();
  if (!isWeb) return children;
  const sheetHeight = (height * BOTTOM_POPUP_HEIGHT) / 100;
  return <View style={{ height: sheetHeight - HEADER_HEIGHT - SELECTOR_HEIGHT }}>{children}</View>;
}
