/*
 * Contains the two modals that can interrupt the submission of a sign-up. The guest modal records
 * the user's choice in the form and then sends the sign-up request itself, while the rejoin modal
 * only informs and closes. Neither decides when it is visible: the parent shows them and passes in
 * the function that closes them.
 */
import { StyleSheet } from 'react-native';

import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { ModalBody, ModalTitle, OneButtonBar, TwoButtonBar } from '@/ui/modals/ModalBlocks';
import { useSending } from '@/ui/overlays/useSending';
import { Typography } from '@/ui/text/Typography';

import { useLogClick, useLogView } from './signUpEvents';
import { useCollectSubmitData } from './signUpParams';
import { requestSubmitSignUpFormAction, setSignUpFormAction } from './signupSlice';

const GUEST_LINK_QUESTION = [
  '해당 번호로 상담 신청한 이력이 있습니다.',
  '신청 내역을 연동하시겠습니까?',
  '',
  '신규로 가입을 진행할 경우,',
  '비회원 상담신청 내용은 삭제됩니다.',
].join('\n');

/**
 * Appears if a guest has requested consultations with the new member's phone number. Asks if the member wants to keep
 * them. Both answers submit the sign-up.
 */
export function GuestLinkModal({ handleGuestCheckModalClose }: { handleGuestCheckModalClose: () => void }) {
  const dispatch = useAppDispatch();
  // Only the end of the number is shown. `slice(7)` expects 11 digits without hyphens:
  // `01012345678` gives `5678`.
  const phone = useAppSelector((state) => state.authenticatePhone.phoneAuth.phone);
  const collectSubmitData = useCollectSubmitData();
  const logClick = useLogClick();

  useLogView('view_signup_connect', '회원가입 가입 비회원 연동 안내 팝업');

  // `isNew` is true for the left button, which gives up the guest's consultations, and false for
  // the right one, which links them to the new account.
  const { send: submit } = useSending(async ({ isNew }: { isNew: boolean }) => {
    if (isNew) logClick('signup_connect_new_click', '신규 가입하기');
    else logClick('signup_connect_connect_click', '연동하기');
    // If this fails, none of the steps below run: nothing is submitted and the modal stays open.
    const request = await collectSubmitData();
    // The answer travels in the form and isn't added to `request`. So store it before dispatching
    // the submission, or the form could still hold an earlier choice.
    dispatch(setSignUpFormAction({ isNew }));
    dispatch(requestSubmitSignUpFormAction(request));
    handleGuestCheckModalClose();
  });

  return (
    <>
      <ModalTitle title="비회원 계정 연동 안내" />
      <ModalBody>
        <Typography.D14 color={Colors.base.grey800}>{GUEST_LINK_QUESTION}</Typography.D14>
        <Typography.D12 color={Colors.primary.red_kavrin} style={styles.phone}>
          기존 핸드폰 번호 : 010-****-{phone.slice(7)}
        </Typography.D12>
      </ModalBody>
      <TwoButtonBar
        leftText="신규 가입하기"
        rightText="연동하기"
        handleLeftPress={() => submit({ isNew: true })}
        handleRightPress={() => submit({ isNew: false })}
      />
    </>
  );
}

type RejoinProps = { handleNoticeDeleteAccountModalClose: () => void };

/** Informs the user that a phone number can't sign up again until 7 days after its account was deleted. */
export function RejoinRestrictionModal({ handleNoticeDeleteAccountModalClose }: RejoinProps) {
  // Runs on mount, so the event is logged once per opening and not on every render.
  useLogView('view_signup_restriction', '회원가입 가입 제한 안내 팝업');
  return (
    <>
      <ModalTitle title="가입 제한 안내" />
      <ModalBody>
        <Typography.D14 color={Colors.base.grey800}>
          탈퇴 이력이 있는 번호의 경우, 7일 이후 재가입이 가능합니다.
        </Typography.D14>
      </ModalBody>
      <OneButtonBar text="확인" handlePress={handleNoticeDeleteAccountModalClose} />
    </>
  );
}

const styles = StyleSheet.create({ phone: { marginTop: 16 } });
