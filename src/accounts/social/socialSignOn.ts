import type { AxiosResponse } from 'axios';

import { sendChange } from '@/core/api/sending';
import { KAKAO } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { AUTH, SIGN_UP_FIRST, SUBSCRIBE_GUIDE } from '@/core/navigation/routeNames';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { Popup } from '@/ui/overlays/Popup';

import { requestSocialLoginSync } from '../authApi';
import { requireSession, completeLogin } from '../completeLogin';
import type { SocialPlatform, SsoLoginResponse } from '../types';

/** Returns the arguments of `formatSsoState`. `from` names the screen on which the user has started the login. */
export const createSsoStateParts = async (from: string) =>
  ['APP', from, await storage.getItem(SHARED_KEYS.deviceId), 'null'] as const;

/**
 * Returns the next step after a social login, as a function that the caller runs. The server's answer decides if that
 * completes the login, opens the sign-up, or shows another account of the same person.
 */
export function getNextStepAfterSocialLogin({ data: answer }: AxiosResponse<SsoLoginResponse>): () => void {
  const isSignedIn = answer.status === 600;
  if (isSignedIn) {
    const record = requireSession(answer.result);
    return () => completeLogin(record, 'home');
  }
  const isNewUser = answer.status === 601;
  if (isNewUser) {
    const { platform, email } = answer.result;
    return () => navigate(AUTH, { screen: SIGN_UP_FIRST, params: { platform, email } });
  }
  const hasOtherAccount = answer.status === 602;
  if (hasOtherAccount) {
    const { platform, email, createdAt, idUser, kavrinEmail } = answer.result;
    const params = { platform, email, createdAt, idUser, kavrinEmail };
    return () => navigate(AUTH, { screen: SUBSCRIBE_GUIDE, params });
  }
  throw new Error('The answer to the sign-on is of no known kind.');
}

/** Links a social account with an existing member. Returns a function that completes the login of that member. */
export async function linkSocialAccount(
  platform: SocialPlatform,
  email: string,
  idUser: number | string,
): Promise<() => void> {
  const query = `email=${email}&platform=${platform}&idUser=${idUser}`;
  const reply = await sendChange(() => requestSocialLoginSync(query));
  const record = requireSession(reply.data.result);
  return () => {
    completeLogin(record, 'home');
    Popup.show({
      title: '소셜 계정 연동 완료',
      description: '마이페이지 > 설정에서 \n연동된 소셜 정보를 확인하실 수 있습니다.',
      ...(platform === KAKAO ? { rightButtonTitle: '확인' } : { leftButtonTitle: '확인' }),
    });
  };
}
