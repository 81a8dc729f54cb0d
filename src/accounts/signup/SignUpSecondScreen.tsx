import { useNavigation, useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';

import { routeActions } from '@/core/navigation/navigation';
import { GUEST_SIGN_UP_FIRST, GUEST_SIGN_UP_SECOND, SIGN_UP_FIRST } from '@/core/navigation/routeNames';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';

import { handleModalCloseAction } from '../modalSlice';
import { useLogClick } from './signUpEvents';
import { useIsActiveSignUpFirstSubmit } from './signUpFormHooks';
import { GuestLinkModal, RejoinRestrictionModal } from './signUpModals';
import { SignUpPage } from './SignUpPage';
import { useSignUpParams } from './signUpParams';
import { SignUpSecond } from './SignUpSecond';
import { BirthYearPicker, BuyCountPicker } from '../profile/profilePickers';

/** Called for a tap outside a modal. It does nothing, because the user has to press one of the buttons. */
const stayOpen = () => undefined;

/** The second page of the sign-up. While the first page is incomplete, the user is sent back to the first page. */
export default function SignUpSecondScreen() {
  const navigation = useNavigation();
  const { name } = useRoute();
  const params = useSignUpParams();
  // Check this only when the page opens. A successful sign-up clears the form, but must not open the first page.
  const [isFirstPageComplete] = useState(useIsActiveSignUpFirstSubmit(params.platform));

  const openFirstPage = useEffectEvent(() => {
    const firstPage = name === GUEST_SIGN_UP_SECOND ? GUEST_SIGN_UP_FIRST : SIGN_UP_FIRST;
    // If the first page is already open, `popTo` returns to it, but replaces its parameters. So pass its own
    // ones again.
    const openRoute = navigation.getState()?.routes.find((route) => route.name === firstPage);
    navigation.dispatch(routeActions.popTo(firstPage, openRoute ? openRoute.params : params));
  });
  useEffect(() => {
    if (!isFirstPageComplete) openFirstPage();
  }, [isFirstPageComplete]);

  return isFirstPageComplete ? <SignUpSecondContent /> : null;
}

/** The form of the second page, with the bottom sheets and the modals that it opens. */
function SignUpSecondContent() {
  const dispatch = useAppDispatch();
  const { isGuestCheckShow, isNoticeDeleteAccountShow } = useAppSelector((state) => state.modal);
  const [sheet, setSheet] = useState<'birth' | 'buyCount'>();
  const logClick = useLogClick();
  const closeSheet = () => setSheet(undefined);
  const closeGuestCheck = () => dispatch(handleModalCloseAction('isGuestCheckShow'));
  const closeRejoinNotice = () => dispatch(handleModalCloseAction('isNoticeDeleteAccountShow'));

  useEffect(
    () => () => {
      dispatch(handleModalCloseAction('isNoticeDeleteAccountShow'));
      dispatch(handleModalCloseAction('isGuestCheckShow'));
    },
    [dispatch],
  );

  return (
    <>
      <SignUpPage>
        <SignUpSecond
          handleBirthClick={() => {
            logClick('signup_page2_birthdate_click', '회원가입 출생 연도 선택');
            setSheet('birth');
          }}
          handleBuyCountClick={() => {
            logClick('signup_page2_buyexperience_click', '회원가입 차량 구매경험 선택');
            setSheet('buyCount');
          }}
        />
      </SignUpPage>
      <BottomPopup isShow={sheet === 'birth'} handleClose={closeSheet}>
        <BirthYearPicker handleBirthClose={closeSheet} />
      </BottomPopup>
      <BottomPopup isShow={sheet === 'buyCount'} isHeightAuto handleClose={closeSheet}>
        <BuyCountPicker handleBuyCountClose={closeSheet} />
      </BottomPopup>
      <CenterModal isShow={isGuestCheckShow} handleClose={stayOpen} onRequestClose={closeGuestCheck}>
        <GuestLinkModal handleGuestCheckModalClose={closeGuestCheck} />
      </CenterModal>
      <CenterModal
        isShow={isNoticeDeleteAccountShow}
        handleClose={stayOpen}
        onRequestClose={closeRejoinNotice}
      >
        <RejoinRestrictionModal handleNoticeDeleteAccountModalClose={closeRejoinNotice} />
      </CenterModal>
    </>
  );
}
