import { useRef } from 'react';
import { Platform } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { SSO_APPLE } from '@/core/api/apiPaths';
import { APPLE } from '@/core/config/constants';
import { getCurrentEnv, newServerEnvData } from '@/core/config/environment';
import { settings } from '@/core/config/settings';
import { Colors } from '@/core/theme';
import { apple, type AppleAuthorization, type AppleRequest } from '@/platform/apple';
import { AppleWebFlow, type AppleWebFlowHandle } from '@/platform/appleWebFlow';
import { FullScreenModal } from '@/ui/modals/FullScreenModal';

import { SocialButton, type SocialLoginProps } from './SocialButton';
import { getNextStepAfterSocialLogin, linkSocialAccount, createSsoStateParts } from './socialSignOn';
import { fetchSSONonce, requestAppleLogin, formatSsoState } from '../authApi';
import { useSignIn } from '../useSignIn';

const APPEARANCE = {
  background: '#181818',
  color: Colors.base.white,
  logo: 'login/apple_logo_white.png',
  logoHeight: 18,
};

const toQuotedText = (text: string | null) => JSON.stringify(text ?? '');

/** Formats the body of the login request. Don't correct its odd format: the server expects exactly this text. */
function formatAppleLoginBody({ state, code, identityToken, user }: AppleAuthorization): string {
  const pairs = `state=${state}&code=${code}&id_token=${identityToken}`;
  if (!user) return pairs;
  const name = `{"firstName":${toQuotedText(user.givenName)},"lastName":${toQuotedText(user.familyName)}}`;
  return `${pairs}&{"name": ${name},"email":${toQuotedText(user.email)}}`;
}

/** Lets the user sign in with Apple. This opens a dialog, or on Android, which has no such dialog, Apple's web page. */
async function requestAppleAuthorization(request: AppleRequest, webFlow: AppleWebFlowHandle | null) {
  if (Platform.OS !== 'android' || !webFlow) return apple.signIn(request);
  const serverAddress = newServerEnvData[await getCurrentEnv()];
  const redirectUri = serverAddress + SSO_APPLE;
  return webFlow.signIn({ ...request, clientId: settings.appleClientId, redirectUri });
}

/** Signs in with Apple. Returns a function that completes the login, or opens the sign-up for a new user. */
async function signInWithApple(from: string, webFlow: AppleWebFlowHandle | null): Promise<() => void> {
  const nonceReply = await fetchSSONonce();
  const nonce = nonceReply.data.result;
  if (!nonce) throw new Error('The server gave no nonce.');
  const stateParts = await createSsoStateParts(from);
  const state = formatSsoState(...stateParts);
  // The usual reason for a failure is that the user has closed Apple's dialog. Then nothing more happens.
  const authorization = await requestAppleAuthorization({ nonce, state }, webFlow).catch(() => undefined);
  if (!authorization) return () => undefined;
  const reply = await requestAppleLogin(formatAppleLoginBody(authorization), authorization.nonce);
  return getNextStepAfterSocialLogin(reply);
}

type Props = SocialLoginProps & { appleEmail?: string };

/** A button that signs in with Apple. With the `mode` "link", it links an Apple account with an existing member. */
export function AppleLoginButton({ mode = 'login', from = 'myPage', appleEmail = '', idUser = '' }: Props) {
  const signIn = useSignIn();
  const webFlow = useRef<AppleWebFlowHandle>(null);
  if (mode !== 'login') {
    return (
      <SocialButton
        label="Apple로 연동하기"
        appearance={APPEARANCE}
        events={[]}
        onPress={() => signIn(() => linkSocialAccount(APPLE, appleEmail, idUser))}
      />
    );
  }
  return (
    <>
      <SocialButton
        label="Apple로 계속하기"
        appearance={APPEARANCE}
        events={[airbridgeEvent('join_click', { action: 'apple로 가입하기 클릭' })]}
        onPress={() => signIn(() => signInWithApple(from, webFlow.current))}
      />
      <AppleWebFlow ref={webFlow} Frame={FullScreenModal} />
    </>
  );
}
