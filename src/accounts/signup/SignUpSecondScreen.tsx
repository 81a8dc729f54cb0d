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

/** Both modals want an answer: no tap beside them closes them. The way back leads to the form, and sends nothing. */
const stayOpen = () => undefined;

/** A browser's history or a hosted page can open this page while the first is not filled in. */
export default function SignUpSecondScreen() {
  const navigation = useNavigation();
  const { name } = useRoute();
  const params = useSignUpParams();
  // Only the opening counts: a finished sign-up empties the form while this page still shows.
  const [hasFirstPage] = useState(useIsActiveSignUpFirstSubmit(params.platform));

  const startOver = useEffectEvent(() => {
    const first = name === GUEST_SIGN_UP_SECOND ? GUEST_SIGN_UP_FIRST : SIGN_UP_FIRST;
    const opened = navigation.getState()?.routes.find((route) => route.name === first);
    navigation.dispatch(routeActions.popTo(first, opened ? opened.params : params));
  });
  useEffect(() => {
    if (!hasFirstPage) startOver();
  }, [hasFirstPage]);

  return hasFirstPage ? <SecondPage /> : null;
}

function SecondPage() {
  const dispatch = useAppDispatch();
  const { isGuestCheckShow, isNoticeDeleteAccountShow } = useAppSelector((state) => state.modal);
  const [sheet, setSheet] = useState<'birth' | 'buyCount'>();
  const reportClick = useLogClick();
  const closeSheet = () => setSheet(undefined);
  const closeGuestCheck = () => dispatch(handleModalCloseAction('isGuestCheckShow'));
  const closeNotice = () => dispatch(handleModalCloseAction('isNoticeDeleteAccountShow'));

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
            reportClick('signup_page2_birthdate_click', '회원가입 출생 연도 선택');
            setSheet('birth');
          }}
          handleBuyCountClick={() => {
            reportClick('signup_page2_buyexperience_click', '회원가입 차량 구매경험 선택');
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
      <CenterModal isShow={isNoticeDeleteAccountShow} handleClose={stayOpen} onRequestClose={closeNotice}>
        <RejoinRestrictionModal handleNoticeDeleteAccountModalClose={closeNotice} />
      </CenterModal>
    </>
  );
}
