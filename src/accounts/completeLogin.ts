import { isWeb } from '@/core/config/platformFlags';
import { successLoginAction } from '@/core/session/authSlice';
import { identifyUser } from '@/core/session/identifyUser';
import { getStore } from '@/core/state/store';
import { getUserIdfa } from '@/integrations/ads/getUserIdfa';
import { postOrvikCheckIn } from '@/integrations/device/orvikService';
import { postFcmToken } from '@/integrations/firebase/firebaseService';
import { callSdk } from '@/platform/callSdk';
import { Toast } from '@/ui/overlays/Toast';

import { navigateAfterLogin, type DefaultDestination } from './navigateAfterLogin';
import type { LoginRecord } from './types';

/** Throws if the server's answer contains no session. The server may send such an answer even with the status 200. */
export function requireSession(record: LoginRecord | undefined): LoginRecord {
  if (!record?.kavrin_token) throw new Error('The reply has no session.');
  return record;
}

/**
 * Runs after every successful login of a member. Stores the session, informs the servers that the member uses this
 * device, and closes the login screens.
 */
export function completeLogin(record: LoginRecord, defaultDestination: DefaultDestination): void {
  getStore().dispatch(
    successLoginAction({
      accessToken: record.kavrin_token,
      nickname: record.nickname,
      userId: record.id_user,
      needPasswordChange: record.password_update_check,
      auth: record.auth,
      certified_data: record.certified_data,
      isSocialOnly: record.isSocialOnly,
      platform: record.platform,
    }),
  );
  // The functions below read the stored session. So don't call them earlier.
  const maxRetries = 5;
  void postOrvikCheckIn(maxRetries);
  identifyUser();
  if (!isWeb) {
    // Registers the device for the member's push notifications. The registration contains the advertising ID.
    callSdk(() => getUserIdfa(postFcmToken));
  }
  Toast.show('로그인에 성공하였습니다.');
  navigateAfterLogin(defaultDestination, record.kavrin_token);
}
