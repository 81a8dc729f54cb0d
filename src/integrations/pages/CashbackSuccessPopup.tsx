/*
 * Draws a popup at the bottom of the screen, with a picture whose address comes from the remote
 * variables and two buttons side by side. It keeps no state of its own: the parent controls
 * `isShow`, and the buttons only call the parent's callbacks, so these have to hide the popup as
 * well as navigate.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { Typography } from '@/ui/text/Typography';

type Props = {
  isShow: boolean;
  /** Called by the left button and by Android's back key. */
  onLeave: () => void;
  /** Called by the right button. */
  onSellMyCar: () => void;
};

/** Confirms the request for a consultation, and offers to sell the user's old car. A tap outside doesn't close it. */
export function CashbackSuccessPopup({ isShow, onLeave, onSellMyCar }: Props) {
  const { successPopupImageUri } = useRemoteVariables().variables.consulting;
  const { width } = useScreenSize();
  // Both buttons share the screen's width less 44, so a width of 360 gives each of them 158.
  const buttonWidth = (width - 44) / 2;

  // `handleClose` does nothing on purpose: with `onLeave` there, a stray tap outside would dismiss
  // the confirmation and leave the page.
  return (
    <BottomPopup
      isShow={isShow}
      popupHeight="75%"
      handleClose={() => undefined}
      onRequestClose={onLeave}
      accessibilityLabel="오토캐시백 상담 신청 완료"
    >
      <Image
        source={{ uri: successPopupImageUri }}
        resizeMode="contain"
        alt="내 차 팔기 안내"
        style={styles.picture}
      />
      <View style={styles.buttons}>
        <Pressable
          accessibilityRole="button"
          onPress={onLeave}
          style={[styles.button, styles.left, { width: buttonWidth }]}
        >
          <Typography.H16>괜찮아요</Typography.H16>
        </Pressable>
        <Pressable
          accessibilityRole="button"
          onPress={onSellMyCar}
          style={[styles.button, styles.right, { width: buttonWidth }]}
        >
          <Typography.H16 color={Colors.base.white}>내차팔기 신청하기</Typography.H16>
        </Pressable>
      </View>
    </BottomPopup>
  );
}

/**
 * The picture's height is a share of its parent's, so the row of buttons, 56 high, has to fit into
 * the remaining fifth. The buttons' width is missing here because it depends on the screen and is
 * added during rendering.
 */
const styles = StyleSheet.create({
  picture: { width: '100%', height: '80%' },
  buttons: { flexDirection: 'row', justifyContent: 'center', paddingHorizontal: 20 },
  button: {
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    boxShadow: '0 4px 4px rgba(0, 0, 0, 0.25)',
  },
  left: { marginRight: 8, backgroundColor: Colors.base.grey200 },
  right: { backgroundColor: Colors.primary.red_kavrin },
});
