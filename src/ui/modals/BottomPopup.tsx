import { use, type ReactNode } from 'react';
import { StyleSheet, View, type DimensionValue } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { Colors } from '@/core/theme';

import { ModalLayer } from './ModalLayer';
import { NavigationBarSpace } from './NavigationBarSpace';

/** The usual height, in per cent of the screen's. */
export const BOTTOM_POPUP_HEIGHT = 65;

type Props = {
  isShow?: boolean;
  /** As high as its content; wins over `popupHeight`. */
  isHeightAuto?: boolean;
  popupHeight?: DimensionValue;
  opacity?: number;
  duration?: number;
  handleClose: () => void;
  /** For a sheet whose backdrop doesn't close it: what the back key does. */
  onRequestClose?: () => void;
  /** Runs when the sheet is gone: the place to read its result or to open the next modal. */
  handleNextModalShow?: () => void;
  accessibilityLabel?: string;
  children: ReactNode;
};

/** The sheet at the bottom of the screen that frames every picker. */
export function BottomPopup({
  isShow = false,
  isHeightAuto,
  popupHeight,
  handleClose,
  handleNextModalShow,
  children,
  ...rest
}: Props) {
  // Above the keyboard a high sheet takes all the room, down from the status bar.
  const marginTop = use(SafeAreaInsetsContext)?.top;
  const height = isHeightAuto ? 'auto' : (popupHeight ?? `${BOTTOM_POPUP_HEIGHT}%`);
  return (
    <ModalLayer {...rest} isShow={isShow} onBackdropPress={handleClose} onHidden={handleNextModalShow}>
      <View style={[styles.sheet, { height, marginTop }, isHeightAuto && styles.fitted]}>
        {children}
        {isHeightAuto && <NavigationBarSpace />}
      </View>
      {!isHeightAuto && <NavigationBarSpace />}
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  sheet: {
    width: '100%',
    flexShrink: 1,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: Colors.base.white,
    overflow: 'hidden',
  },
  // However long a list is, the backdrop stays in reach.
  fitted: { maxHeight: '90%' },
});
