import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { ModalLayer } from './ModalLayer';

type Props = {
  isShow?: boolean;
  opacity?: number;
  handleClose: () => void;
  /** For a modal whose backdrop doesn't close it: what the back key does. */
  onRequestClose?: () => void;
  /** Runs when the modal is gone: the place to open the next one. */
  handleNextModalShow?: () => void;
  accessibilityLabel?: string;
  children: ReactNode;
};

/**
 * A frame in the middle of the screen. It goes on rendering what it was given when `isShow` last
 * changed, so that a screen may clear its data while the modal fades out.
 */
export function CenterModal(props: Props) {
  const [taken, setTaken] = useState(props);
  if (Boolean(taken.isShow) !== Boolean(props.isShow)) setTaken(props);
  const { isShow = false, handleClose, handleNextModalShow, children, ...rest } = taken;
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
