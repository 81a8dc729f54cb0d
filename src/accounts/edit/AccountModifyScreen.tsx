import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { useGoBack } from '@/ui/headers/useGoBack';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';
import { LoadingBoundary, useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { handleModalCloseAction, handleModalShowAction } from '../modalSlice';
import { BirthYearPicker, BuyCountPicker, ResidencePicker } from '../profile/profilePickers';
import { showGeneralError } from '../showGeneralError';
import { handleUserInfoDataLoadAction, handleUserInfoDeleteRequestAction } from '../userSlice';
import { AccountModifyForm } from './AccountModifyForm';
import { DeleteAccountModal } from './DeleteAccountModal';
import { ProfileDiscardGuard } from './ProfileDiscardGuard';
import { UserPageTemplate } from './UserPageTemplate';

/** Loads the member's profile into the form. Closes the screen if the user is not signed in, or no longer. */
function useLoadProfileOrCloseScreen(): void {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const goBack = useGoBack();
  const accessToken = useAppSelector((state) => state.auth.accessToken);
  const { isUserInfoDataFetching, isUserInfoDataFetched } = useAppSelector((state) => state.user);
  const [wasSignedInAtStart] = useState(!!accessToken);
  useLoadingOverlay(isUserInfoDataFetching);

  const loadProfile = useEffectEvent(() => {
    // Load the profile only once. If the session expires on this screen, and the member signs in again, the form must
    // keep what the member has typed.
    if (!isUserInfoDataFetched) dispatch(handleUserInfoDataLoadAction());
  });
  const closeScreen = useEffectEvent(() => {
    // A logout and the deletion of the account have already opened another screen.
    if (!navigation.isFocused()) return;
    goBack();
    // If the member was signed in at first, the session has expired, and the member has closed the login. That is no
    // error.
    if (!wasSignedInAtStart) showGeneralError();
  });

  useEffect(() => {
    if (accessToken) loadProfile();
    else closeScreen();
  }, [accessToken]);
}

/** The screen on which members edit their profile, log out, and delete their account. */
export default function AccountModifyScreen() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const isDeleteAccountShow = useAppSelector((state) => state.modal.isDeleteAccountShow);
  const [sheet, setSheet] = useState<'birth' | 'residence' | 'buyCount'>();
  const closeSheet = () => setSheet(undefined);
  const closeModal = () => void dispatch(handleModalCloseAction('isDeleteAccountShow'));

  useLoadProfileOrCloseScreen();

  useEffect(() => {
    sendLogEvent({ braze: 'view_edit_account' });
    return () => {
      dispatch(handleModalCloseAction('isDeleteAccountShow'));
      dispatch(handleModalCloseAction('isDeleteFail'));
    };
  }, [dispatch]);

  function showDeleteAccountModal(): void {
    // This runs after the server has confirmed that the account can be deleted. If the member has left the screen
    // meanwhile, the modal must not appear at the next visit.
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
          handleDeleteAccountShowPress={showDeleteAccountModal}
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
