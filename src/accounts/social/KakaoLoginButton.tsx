import { airbridgeEvent } from '@/core/analytics/eventLog';
import { KAKAO } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { kakao } from '@/platform/kakao';

import { SocialButton, type SocialLoginProps } from './SocialButton';
import { getNextStepAfterSocialLogin, linkSocialAccount, createSsoStateParts } from './socialSignOn';
import { fetchKakaoLogin } from '../authApi';
import { useSignIn } from '../useSignIn';

const APPEARANCE = {
  background: '#fee500',
  color: Colors.base.black,
  logo: 'login/kakao_talk_logo.png',
  logoHeight: 16,
};

type Props = SocialLoginProps & { kakaoEmail?: string };

/** A button that signs in with Kakao. With the `mode` "link", it links a Kakao account with an existing member. */
export function KakaoLoginButton({ mode = 'login', from = 'myPage', kakaoEmail = '', idUser = '' }: Props) {
  const signIn = useSignIn();

  async function signInWithKakao(): Promise<void> {
    // The usual reason for a failure is that the user has closed Kakao's dialog. Then nothing more happens.
    const authorization = await kakao.login().catch(() => undefined);
    if (!authorization) return;
    signIn(async () => {
      const stateParts = await createSsoStateParts(from);
      const reply = await fetchKakaoLogin(authorization.accessToken, ...stateParts);
      return getNextStepAfterSocialLogin(reply);
    });
  }

  if (mode !== 'login') {
    return (
      <SocialButton
        label="카카오톡으로 연동하기"
        appearance={APPEARANCE}
        events={[airbridgeEvent('user_new_sync_click', { action: '소셜로 연동하기' })]}
        onPress={() => signIn(() => linkSocialAccount(KAKAO, kakaoEmail, idUser))}
      />
    );
  }
  const clickEvent =
    from === 'subscribeGuide'
      ? airbridgeEvent('user_sync_click', { action: '기존 소셜로 계속하기' })
      : airbridgeEvent('join_click', { action: 'kakao로 가입하기 클릭' });
  return (
    <SocialButton
      label="카카오톡으로 계속하기"
      appearance={APPEARANCE}
      events={[clickEvent]}
      onPress={() => void signInWithKakao()}
    />
  );
}
