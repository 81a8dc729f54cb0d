/*
 * Shows the warning before an account deletion and leaves both decisions to its caller. No request
 * starts here: the left button calls `onPressDeleteAccount`, and the right one calls
 * `handleDeleteAccountClose`. While the deletion runs, the loading overlay is told so through the
 * state of its action.
 */
import { StyleSheet, View } from 'react-native';

import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { Colors } from '@/core/theme';
import { ConfirmButtonBar, ModalBody, ModalTitle } from '@/ui/modals/ModalBlocks';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { Typography } from '@/ui/text/Typography';

import { handleUserInfoDeleteRequestAction } from '../userSlice';

/**
 * Exported because the popup in `logoutAndDeletion.ts`, which tells members that they still run a
 * cafe, has the same title.
 */
export const DELETE_ACCOUNT_TITLE = '회원 탈퇴 안내';

type Props = { handleDeleteAccountClose: () => void; onPressDeleteAccount: () => void };

/** Asks the member to confirm the deletion of the account. */
export function DeleteAccountModal({ handleDeleteAccountClose, onPressDeleteAccount }: Props) {
  // Takes the running state from the action itself, so the caller needs no prop for it.
  useLoadingOverlay(useIsRunning(handleUserInfoDeleteRequestAction));
  return (
    <View>
      <ModalTitle title={DELETE_ACCOUNT_TITLE} />
      <ModalBody>
        <Typography.D14 color={Colors.base.grey800}>
          {'탈퇴 시 해당 계정의 모든 정보가 삭제되며\n다시 복구할 수 없습니다.\n\n정말 탈퇴하시겠습니까?'}
        </Typography.D14>
        <Typography.P10 color={Colors.primary.red_kavrin} style={styles.note}>
          * 회원 탈퇴 시 해당 번호로 7일동안 재가입이 불가능합니다.
        </Typography.P10>
      </ModalBody>
      <ConfirmButtonBar
        leftText="탈퇴하기"
        handleLeftPress={onPressDeleteAccount}
        rightText="취소하기"
        handleRightPress={handleDeleteAccountClose}
      />
    </View>
  );
}

const styles = StyleSheet.create({ note: { marginTop: 12 } });
