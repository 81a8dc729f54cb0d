import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { AUTH } from '@/core/navigation/routeNames';
import { getMemberKey } from '@/core/session/authSlice';
import { fetchUserInfo } from '@/core/session/fetchUserInfo';
import { getStore, useAppSelector } from '@/core/state/store';
import { useMountedRef } from '@/core/useMountedRef';
import type { PageMessageEvent } from '@/platform/hostedPage';

import { parseTrustedMessage, type PageMessage } from './pageMessages';

type LoginRequest = PageMessage & { navTarget?: string; navigationData?: { stack?: string } };

/** True if the page asks the app to open the login. Some pages do this with a target, others with the login's route. */
function isLoginRequest(event: PageMessageEvent): boolean {
  const { target, navTarget, navigationData } = parseTrustedMessage<LoginRequest>(event) ?? {};
  return /login(Now)?$/i.test(String(target)) || [navTarget, navigationData?.stack].includes(AUTH);
}

type Options = {
  /** Posts the new token to the open page. Leave this out if the page reads the token from its address only. */
  sendToken?: (token: string | null) => void;
  /** True if the page looks the same for guests and members. Then it need not reload when the user signs in. */
  isSameForGuests?: boolean;
};

/**
 * Returns the session with which to load a hosted page. A page with another session reloads, which loses the user's
 * input. So `session` changes only if that is necessary, usually because another user has signed in. If only the token
 * has changed, `sendToken` sends the new one to the open page.
 */
export function usePageSession({ sendToken, isSameForGuests = false }: Options = {}) {
  const currentSession = useAppSelector((state) => state.auth);
  const { accessToken } = currentSession;
  /** The session with which the page was loaded. */
  const [pageSession, setPageSession] = useState(currentSession);
  /**
   * True if the session has expired and the user has not signed in again. `currentSession.isExpired` is only true until
   * the user closes the login.
   */
  const [hasExpired, setHasExpired] = useState(currentSession.isExpired);
  const [hasRequestedLogin, setHasRequestedLogin] = useState(false);
  const isMounted = useMountedRef();

  if (accessToken && hasExpired !== currentSession.isExpired) setHasExpired(currentSession.isExpired);

  /** True if the session has changed, and the open page can't continue with the new session. */
  function needsReload(): boolean {
    if (accessToken === pageSession.accessToken) return false;
    // The page waits for the login, and can get the new token only from its address.
    if (hasRequestedLogin && !sendToken) return true;
    const isSignedOut = !accessToken;
    // If the session has only expired, the user may sign in again and continue in the page.
    if (isSignedOut) return !hasExpired;
    const isOtherUser = getMemberKey(currentSession) !== getMemberKey(pageSession);
    return isOtherUser && !isSameForGuests;
  }
  if (needsReload()) {
    setPageSession(currentSession);
    setHasRequestedLogin(false);
  }

  /** The latest token that the page has got, from its address or from `sendToken`. */
  const tokenOfPage = useRef(accessToken);
  const sendNewToken = useEffectEvent(() => {
    if (tokenOfPage.current !== accessToken) sendToken?.(accessToken);
    tokenOfPage.current = accessToken;
  });
  useEffect(() => {
    tokenOfPage.current = pageSession.accessToken;
  }, [pageSession]);
  useEffect(() => sendNewToken(), [accessToken]);

  /**
   * Called when the page asks for the login. If the user has already signed in, the page only needs the new token, and
   * reloads with it. Returns true if the login has to open.
   */
  async function reloadPageUnlessLoginIsNeeded(): Promise<boolean> {
    setHasRequestedLogin(true);
    // If the session has expired, the server refuses this request, and the app opens the login because of that.
    if (accessToken) await fetchUserInfo().catch(() => undefined);
    const { auth: latestSession } = getStore().getState();
    if (latestSession.isExpired || !isMounted.current) return false;

    const isNewToken = latestSession.accessToken !== pageSession.accessToken;
    // `sendToken` has already reported to the page that the user has signed out.
    const isSignOutReported = !latestSession.accessToken && sendToken !== undefined;
    if (!isNewToken || isSignOutReported) return true;
    setPageSession(latestSession);
    return false;
  }

  /** Calls `runHandler`, which handles a message of the page, unless the page asks for a login that isn't needed. */
  async function handlePageMessage(event: PageMessageEvent, runHandler: () => void): Promise<void> {
    const asksForLogin = isLoginRequest(event) && !event.isCovered;
    if (asksForLogin) {
      const mustOpenLogin = await reloadPageUnlessLoginIsNeeded();
      if (!mustOpenLogin) return;
    }
    runHandler();
  }

  return { session: pageSession, handlePageMessage };
}
