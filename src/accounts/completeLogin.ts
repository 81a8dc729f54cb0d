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

/** Some answers that look like a success bring no session. */
export function requireSession(record: LoginRecord | undefined): LoginRecord {
  if (!record?.kavrin_token) throw new Error('The reply has no session.');
  return record;
}

/** What every way of signing in ends with. It waits for nothing. */
export function completeLogin(record: LoginRecord, landing: DefaultDestination): void {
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
  // With a session, the check-in ties this device to the member, and so does the push token.
  void postOrvikCheckIn(5);
  identifyUser();
  if (!isWeb) callSdk(() => getUserIdfa(postFcmToken));
  Toast.show('로그인에 성공하였습니다.');
  navigateAfterLogin(landing, record.kavrin_token);
}
