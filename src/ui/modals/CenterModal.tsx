import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { ModalLayer } from './ModalLayer';

type Props = {
  isShow?: boolean;
  /** How dark the backdrop is, from 0 to 1. */
  opacity?: number;
  /** Called for a tap on the backdrop, and for the back key unless there is `onRequestClose`. */
  handleClose: () => void;
  /** Called for the back key instead of `handleClose`, for a modal that a tap on the backdrop must not close. */
  onRequestClose?: () => void;
  /** Called when the closing animation has ended. Use it to open the next modal. */
  handleNextModalShow?: () => void;
  /** The name of a modal without a title, for screen readers. */
  accessibilityLabel?: string;
  children: ReactNode;
};

/** A modal in the middle of the screen, with any content. While it is open, it ignores new props and new children. */
export function CenterModal(props: Props) {
  // The modal takes new props only when it opens or closes. After the closing, the screen may clear its data at once,
  // and the content would disappear while the modal is still fading out.
  const [shownProps, setShownProps] = useState(props);
  const hasOpenedOrClosed = Boolean(shownProps.isShow) !== Boolean(props.isShow);
  if (hasOpenedOrClosed) setShownProps(props);
  const { isShow = false, handleClose, handleNextModalShow, children, ...rest } = shownProps;
  return (
    <ModalLayer
      {...rest}
      animation="fade"
      isShow={isShow}
      onBackdropPress={handleClose}
      onHidden={handleNextModalShow}
    >
      <View style={styles.frame}>{children}</View>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  frame: { width: 288, maxWidth: '90%', maxHeight: '100%', borderRadius: 4, overflow: 'hidden' },
});
