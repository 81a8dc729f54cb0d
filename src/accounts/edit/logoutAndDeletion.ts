import { clearMemberDataAndOpenMyPage, sendLogout } from '@/accounts/leaveAccount';
import { clearModifyUserAction } from '@/accounts/userSlice';
import { getRefusal } from '@/core/api/requestFailure';
import { successLogoutAction } from '@/core/session/authSlice';
import { getStore } from '@/core/state/store';
import { postOrvikLogout } from '@/integrations/device/orvikService';
import { getUtmParameters } from '@/integrations/firebase/firebaseService';
import { airbridge } from '@/platform/airbridge';
import { Popup } from '@/ui/overlays/Popup';
import { showFailure } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';

import { getRefusalMessage } from '../showGeneralError';
import { DELETE_ACCOUNT_TITLE } from './DeleteAccountModal';
import { fetchHasForum, MEMBER_RUNS_CAFE } from './hasForumApi';

/** Ends the session on the server first, and then on the device. If the request fails, the member stays signed in. */
export async function logOut(): Promise<void> {
  try {
    await sendLogout();
  } catch (failure) {
    showFailure(failure, ({ status }) => `${status} 서버 오류`);
    return;
  }
  const { dispatch } = getStore();
  dispatch(successLogoutAction());
  dispatch(clearModifyUserAction());
  clearMemberDataAndOpenMyPage({ from: 'setting' });
  // Despite its name, this function reports the logout to the analytics service.
  void getUtmParameters('sign_out');
  Toast.show('로그아웃 되었습니다.');
  void postOrvikLogout();
  airbridge.signOut();
}

/** Returns true if the member can delete the account. Otherwise shows why not: the member still runs a cafe. */
export async function checkAccountDeletableOrShowReason(): Promise<boolean> {
  try {
    // The server refuses this request if the member runs a cafe.
    await fetchHasForum();
    return true;
  } catch (failure) {
    const runsCafe = getRefusal(failure)?.data?.error_code === MEMBER_RUNS_CAFE;
    if (runsCafe) {
      Popup.show({
        title: DELETE_ACCOUNT_TITLE,
        description:
          '회원 탈퇴는 운영중인 카페가 없는 경우에만 가능합니다. 운영중인 카페를 먼저 폐쇄해주세요.',
        rightButtonTitle: '확인',
      });
    } else {
      showFailure(failure, getRefusalMessage);
    }
    return false;
  }
}
