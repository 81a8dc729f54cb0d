import type { ReactNode } from 'react';
import { View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { BOTTOM_POPUP_HEIGHT } from '@/ui/modals/BottomPopup';
import { HEADER_HEIGHT } from '@/ui/modals/selectSheetParts';

import { SELECTOR_HEIGHT } from './SelectorBreadcrumb';

/** In a browser, a box that fills what the header and the breadcrumb leave of the sheet. */
export function SelectSheetScrollArea({ children }: { children: ReactNode }) {
  const { height } = useScreenSize();
  if (!isWeb) return children;
  return (
    <View style={{ height: (height * BOTTOM_POPUP_HEIGHT) / 100 - HEADER_HEIGHT - SELECTOR_HEIGHT }}>
      {children}
    </View>
  );
}
