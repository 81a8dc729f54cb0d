import { use, type ReactNode } from 'react';
import { StyleSheet, View, type DimensionValue } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { Colors } from '@/core/theme';

import { ModalLayer } from './ModalLayer';
import { NavigationBarSpace } from './NavigationBarSpace';

/** The default height, in percent of the screen's height. */
export const BOTTOM_POPUP_HEIGHT = 65;

type Props = {
  isShow?: boolean;
  /** Makes the sheet as high as its content. `popupHeight` has no effect then. */
  isHeightAuto?: boolean;
  popupHeight?: DimensionValue;
  /** How dark the backdrop is, from 0 to 1. */
  opacity?: number;
  /** Milliseconds of the opening animation, and also of the closing animation. */
  duration?: number;
  /** Called for a tap on the backdrop, and for the back key unless there is `onRequestClose`. */
  handleClose: () => void;
  /** Called for the back key instead of `handleClose`, for a sheet that a tap on the backdrop must not close. */
  onRequestClose?: () => void;
  /** Called when the closing animation has ended. Use it to read what was picked, or to open the next modal. */
  handleNextModalShow?: () => void;
  /** The name of a sheet without a title, for screen readers. */
  accessibilityLabel?: string;
  children: ReactNode;
};

/** A sheet at the bottom of the screen, with any content. For a menu, use `ActionSheet`. */
export function BottomPopup({
  isShow = false,
  isHeightAuto,
  popupHeight,
  handleClose,
  handleNextModalShow,
  children,
  ...rest
}: Props) {
  // An open keyboard pushes the sheet up. The margin keeps a high sheet below the status bar.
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
  // Above a long sheet, a part of the backdrop stays visible. The user can tap it to close the sheet.
  fitted: { maxHeight: '90%' },
});
