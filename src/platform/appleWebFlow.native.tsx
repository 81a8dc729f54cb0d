import { useImperativeHandle, useState } from 'react';
import { WebView, type WebViewMessageEvent } from 'react-native-webview';

import { parseWebAddress } from '@/core/web/webAddress';

import type { AppleAuthorization } from './apple';
import type { AppleWebFlowProps, AppleWebRequest } from './appleWebFlow';

const APPLE_ORIGIN = 'https://appleid.apple.com';

function getSignInPageUrl({ clientId, redirectUri, nonce, state }: AppleWebRequest): string {
  const query = Object.entries({
    client_id: clientId,
    redirect_uri: redirectUri,
    response_type: 'code id_token',
    response_mode: 'form_post',
    scope: 'name email',
    nonce,
    state,
  }).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return `${APPLE_ORIGIN}/auth/authorize?${query.join('&')}`;
}

/**
 * Creates a script for Apple's sign-in page. The page wants to send its answer as a form to `redirectUri`, where the
 * app can't read it. So the script stops the form, and sends the form's fields to the app in a message.
 */
const createFormInterceptScript = (redirectUri: string) => `
(() => {
  const handOver = (form) => {
    if (form.action !== ${JSON.stringify(redirectUri)}) return false;
    window.ReactNativeWebView.postMessage(new URLSearchParams(new FormData(form)).toString());
    return true;
  };
  const submit = HTMLFormElement.prototype.submit;
  HTMLFormElement.prototype.submit = function () {
    if (!handOver(this)) submit.call(this);
  };
  addEventListener('submit', (event) => handOver(event.target) && event.preventDefault(), true);
})();
true;`;

/** A call of `signIn` that has not been answered yet. */
type Attempt = {
  request: AppleWebRequest;
  resolve: (authorization: AppleAuthorization) => void;
  reject: (failure: Error) => void;
};

/** Shows Apple's sign-in page in a modal after a call of `signIn`, until the user has signed in or closes the page. */
export function AppleWebFlow({ ref, Frame }: AppleWebFlowProps) {
  const [attempt, setAttempt] = useState<Attempt | null>(null);

  useImperativeHandle(ref, () => ({
    signIn: (request) => new Promise((resolve, reject) => setAttempt({ request, resolve, reject })),
  }));

  if (!attempt) return null;
  const { request, resolve, reject } = attempt;

  function fail(): void {
    setAttempt(null);
    reject(new Error('Apple gave no authorization.'));
  }

  /** Called with the fields of Apple's answer, which the injected script has sent as a message. */
  function handleAppleAnswer({ nativeEvent }: WebViewMessageEvent): void {
    const isFromApple = parseWebAddress(nativeEvent.url)?.origin === APPLE_ORIGIN;
    if (!isFromApple) return;
    const fields = new URLSearchParams(nativeEvent.data);
    const code = fields.get('code');
    const identityToken = fields.get('id_token');
    const { nonce, state } = request;
    const isAuthorized = code && identityToken && fields.get('state') === state;
    if (!isAuthorized) return fail();
    setAttempt(null);
    resolve({ nonce, state, code, identityToken });
  }

  return (
    <Frame isShow onRequestClose={fail}>
      <WebView
        accessibilityLabel="Apple로 로그인"
        source={{ uri: getSignInPageUrl(request) }}
        injectedJavaScript={createFormInterceptScript(request.redirectUri)}
        startInLoadingState
        onMessage={handleAppleAnswer}
        onError={fail}
      />
    </Frame>
  );
}
