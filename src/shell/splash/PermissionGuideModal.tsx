/*
 * Shows a full-screen notice that keeps its own visibility state instead of taking it from its
 * parent. The parent opens it through a ref handle, and a callback tells it that the user has
 * pressed the button. The splash screen uses this to hold back its navigation: it calls `open`
 * when its time is up, and passes the function that leaves the splash as `onConfirm`. So one press
 * closes the notice, and then the start of the app goes on.
 */
import { useImperativeHandle, useState, type Ref } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { Colors } from '@/core/theme';
import { GreyDivider } from '@/home/GreyDivider';
import { EventButton } from '@/ui/buttons/EventButton';
import { FullScreenModal } from '@/ui/modals/FullScreenModal';
import { RemoteIcon } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

export type PermissionGuideHandle = { open(): void; close(): void };

/**
 * Only the button calls `onConfirm`. Closing the modal through the handle does not, so a parent
 * that calls `close` has to go on by itself.
 */
type Props = { ref: Ref<PermissionGuideHandle>; onConfirm: () => void };

/** Explains to a new user which permissions the app may ask for later. The modal itself asks for none. */
export function PermissionGuideModal({ ref, onConfirm }: Props) {
  // The button is 40 narrower than the window, which matches the horizontal padding of 20 on each
  // side of the texts. In a window of 390, it is 350 wide. The hook renders again when the window
  // changes, so the width follows a rotation.
  const { width } = useWindowDimensions();
  const [isOpen, setIsOpen] = useState(false);
  // The handle is created once. That is enough, because React keeps `setIsOpen` the same between
  // renders, so the two functions can't become outdated.
  useImperativeHandle(ref, () => ({ open: () => setIsOpen(true), close: () => setIsOpen(false) }), []);

  // Nothing waits for `onConfirm`. If it returns a promise, as the splash screen's function does,
  // that work continues while the modal is already closing.
  function confirm() {
    setIsOpen(false);
    onConfirm();
  }

  return (
    <FullScreenModal isShow={isOpen} animation="fade" accessibilityLabel="권한 안내">
      <View style={styles.content}>
        <Typography.H22 style={styles.title}>{'카브린에서 사용하는\n권한을 안내드립니다.'}</Typography.H22>
        <Typography.P14 color={Colors.base.grey700} style={styles.subtitle}>
          {'편리한 서비스 이용을 위해\n다음 권한의 허용이 필요합니다.'}
        </Typography.P14>
        <PermissionGuideRow name="저장 공간" isOptional description="사진 업로드 및 저장에 필요" />
      </View>
      <GreyDivider heightType={1} />
      <View style={styles.content}>
        <Typography.L12 color={Colors.base.grey600} style={styles.firstNote}>
          ※ 접근 권한은 설정 - 카브린에서 변경 가능합니다.
        </Typography.L12>
        <Typography.L12 color={Colors.base.grey600} style={styles.secondNote}>
          ※ 카브린에서 요청하는 모든 권한은 선택적 접근 권한이며, 허용하지 않으시더라도 카브린를 이용하실 수
          있으나, 일부 서비스의 이용이 제한될 수 있습니다.
        </Typography.L12>
      </View>
      <EventButton
        accessibilityRole="button"
        onPress={confirm}
        style={[styles.button, { width: width - 40 }]}
      >
        <Typography.H16 color={Colors.base.white}>확인했어요</Typography.H16>
      </EventButton>
    </FullScreenModal>
  );
}

type RowProps = { name: string; description: string; isOptional?: boolean };

/**
 * The suffix for optional permissions is nested in the text of the name, so both flow as one line:
 * "저장 공간 (선택)". Without `isOptional`, the name stands alone.
 */
function PermissionGuideRow({ name, description, isOptional = false }: RowProps) {
  return (
    <View style={styles.row}>
      <RemoteIcon name="pictogram-large-info_file" size={36} />
      <View style={styles.rowTexts}>
        <Typography.L14 isBold>
          {name}
          {isOptional && <Typography.L12 color={Colors.base.grey800}> (선택)</Typography.L12>}
        </Typography.L14>
        <Typography.L12 color={Colors.base.grey400} style={styles.description}>
          {description}
        </Typography.L12>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 20 },
  title: { marginTop: 40 },
  subtitle: { marginTop: 12, marginBottom: 32 },
  row: { flexDirection: 'row', alignItems: 'center', marginBottom: 24 },
  rowTexts: { flex: 1, marginLeft: 12 },
  description: { marginTop: 4 },
  firstNote: { marginTop: 24 },
  secondNote: { marginTop: 10 },
  button: {
    // An absolute position would ignore the safe area, and put the button under Android's navigation bar.
    marginTop: 'auto',
    marginBottom: 20,
    height: 52,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: Colors.primary.red_kavrin,
  },
});
