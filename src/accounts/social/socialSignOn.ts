import type { AxiosResponse } from 'axios';

import { KAKAO } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { AUTH, SIGN_UP_FIRST, SUBSCRIBE_GUIDE } from '@/core/navigation/routeNames';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { Popup } from '@/ui/overlays/Popup';

import { requestSocialLoginSync } from '../authApi';
import { completeLogin } from '../completeLogin';
import type { SocialPlatform, SsoLoginResponse } from '../types';

/** A failure leaves the screen as it is: most often the user has just closed the platform's sheet. */
const stay = () => undefined;

/** The four parts of a sign-on's state. */
export const readSsoState = async (from: string) =>
  ['APP', from, await storage.getItem(SHARED_KEYS.deviceId), 'null'] as const;

/** Goes where the server's answer to a sign-on leads: in, to the sign-up, or to the existing account. */
export async function followSignOn(exchange: Promise<AxiosResponse<SsoLoginResponse>>): Promise<void> {
  const answer = (await exchange.catch(stay))?.data;
  if (answer?.status === 600) completeLogin(answer.result, 'home');
  if (answer?.status === 601) {
    const { platform, email } = answer.result;
    navigate(AUTH, { screen: SIGN_UP_FIRST, params: { platform, email } });
  }
  if (answer?.status === 602) {
    const { platform, email, createdAt, idUser, kavrinEmail } = answer.result;
    navigate(AUTH, { screen: SUBSCRIBE_GUIDE, params: { platform, email, createdAt, idUser, kavrinEmail } });
  }
}

/** Ties a social identity to an existing member, who is then signed in. */
export async function linkAccount(
  platform: SocialPlatform,
  email: string,
  idUser: number | string,
): Promise<void> {
  const form = `email=${email}&platform=${platform}&idUser=${idUser}`;
  const record = (await requestSocialLoginSync(form).catch(stay))?.data.result;
  if (!record?.kavrin_token) return;
  completeLogin(record, 'home');
  Popup.show({
    title: '소셜 계정 연동 완료',
    description: '마이페이지 > 설정에서 \n연동된 소셜 정보를 확인하실 수 있습니다.',
    ...(platform === KAKAO ? { rightButtonTitle: '확인' } : { leftButtonTitle: '확인' }),
  });
}
