import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { useGoBack } from '@/ui/headers/useGoBack';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';
import { LoadingBoundary, useLoadingOverlay } from '@/ui/overlays/screenLoading';

import { handleModalCloseAction, handleModalShowAction } from '../modalSlice';
import { BirthYearPicker, BuyCountPicker, ResidencePicker } from '../profile/profilePickers';
import { showGeneralError } from '../showGeneralError';
import { handleUserInfoDataLoadAction, handleUserInfoDeleteRequestAction } from '../userSlice';
import { AccountModifyForm } from './AccountModifyForm';
import { DeleteAccountModal } from './DeleteAccountModal';
import { ProfileDiscardGuard } from './ProfileDiscardGuard';
import { UserPageTemplate } from './UserPageTemplate';

/** Fills the form for whoever is signed in, and sends everybody else back. */
function useProfileOfSession(): void {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const goBack = useGoBack();
  const accessToken = useAppSelector((state) => state.auth.accessToken);
  const { isUserInfoDataFetching, isUserInfoDataFetched } = useAppSelector((state) => state.user);
  const [wasSignedIn] = useState(!!accessToken);
  useLoadingOverlay(isUserInfoDataFetching);

  const load = useEffectEvent(() => {
    // After a new sign-in the form stands as it was left.
    if (!isUserInfoDataFetched) dispatch(handleUserInfoDataLoadAction());
  });
  const turnAway = useEffectEvent(() => {
    // A logout or a withdrawal has moved on already.
    if (!navigation.isFocused()) return;
    goBack();
    // Who has closed the login of an expired session goes on as a guest, and nothing has failed.
    if (!wasSignedIn) showGeneralError();
  });

  useEffect(() => {
    if (accessToken) load();
    else turnAway();
  }, [accessToken]);
}

export default function AccountModifyScreen() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const isDeleteAccountShow = useAppSelector((state) => state.modal.isDeleteAccountShow);
  const [sheet, setSheet] = useState<'birth' | 'residence' | 'buyCount'>();
  const closeSheet = () => setSheet(undefined);
  const closeModal = () => void dispatch(handleModalCloseAction('isDeleteAccountShow'));

  useProfileOfSession();

  useEffect(() => {
    sendLogEvent({ braze: 'view_edit_account' });
    return () => {
      dispatch(handleModalCloseAction('isDeleteAccountShow'));
      dispatch(handleModalCloseAction('isDeleteFail'));
    };
  }, [dispatch]);

  function showModal(): void {
    // The server's consent may come after the member has left; the flag would wait for the next visit.
    if (navigation.isFocused()) dispatch(handleModalShowAction('isDeleteAccountShow'));
  }

  return (
    <>
      <ProfileDiscardGuard />
      <UserPageTemplate isShowBorderTop>
        <AccountModifyForm
          handleBirthClick={() => setSheet('birth')}
          handleResidenceClick={() => setSheet('residence')}
          handleBuyCountClick={() => setSheet('buyCount')}
          handleDeleteAccountShowPress={showModal}
        />
      </UserPageTemplate>
      <BottomPopup isShow={sheet === 'birth'} handleClose={closeSheet}>
        <BirthYearPicker isModify handleBirthClose={closeSheet} />
      </BottomPopup>
      <BottomPopup isShow={sheet === 'residence'} handleClose={closeSheet}>
        <ResidencePicker handleResidenceClose={closeSheet} />
      </BottomPopup>
      <BottomPopup isHeightAuto isShow={sheet === 'buyCount'} handleClose={closeSheet}>
        <BuyCountPicker handleBuyCountClose={closeSheet} />
      </BottomPopup>
      <CenterModal isShow={isDeleteAccountShow} handleClose={closeModal}>
        <LoadingBoundary>
          <DeleteAccountModal
            handleDeleteAccountClose={closeModal}
            onPressDeleteAccount={() => dispatch(handleUserInfoDeleteRequestAction())}
          />
        </LoadingBoundary>
      </CenterModal>
    </>
  );
}
