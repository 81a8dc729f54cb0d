import { useEffect, useState } from 'react';

import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';

import { handleModalCloseAction } from '../modalSlice';
import { useReportClick } from './signUpEvents';
import { GuestLinkModal, RejoinRestrictionModal } from './signUpModals';
import { SignUpPage } from './SignUpPage';
import { SignUpSecond } from './SignUpSecond';
import { BirthYearPicker, BuyCountPicker } from '../profile/profilePickers';

/** Both modals want an answer: only their own buttons close them. */
const stayOpen = () => undefined;

export default function SignUpSecondScreen() {
  const dispatch = useAppDispatch();
  const { isGuestCheckShow, isNoticeDeleteAccountShow } = useAppSelector((state) => state.modal);
  const [sheet, setSheet] = useState<'birth' | 'buyCount'>();
  const reportClick = useReportClick();
  const closeSheet = () => setSheet(undefined);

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
      <CenterModal isShow={isGuestCheckShow} handleClose={stayOpen}>
        <GuestLinkModal
          handleGuestCheckModalClose={() => dispatch(handleModalCloseAction('isGuestCheckShow'))}
        />
      </CenterModal>
      <CenterModal isShow={isNoticeDeleteAccountShow} handleClose={stayOpen}>
        <RejoinRestrictionModal
          handleNoticeDeleteAccountModalClose={() =>
            dispatch(handleModalCloseAction('isNoticeDeleteAccountShow'))
          }
        />
      </CenterModal>
    </>
  );
}
