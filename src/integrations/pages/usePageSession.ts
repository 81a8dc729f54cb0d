import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { AUTH } from '@/core/navigation/routeNames';
import { getMemberKey } from '@/core/session/authSlice';
import { fetchUserInfo } from '@/core/session/fetchUserInfo';
import { getStore, useAppSelector } from '@/core/state/store';
import { useMountedRef } from '@/core/useMountedRef';
import type { PageMessageEvent } from '@/platform/hostedPage';

import { parseTrustedMessage, type PageMessage } from './pageMessages';

type LoginRequest = PageMessage & { navTarget?: string; navigationData?: { stack?: string } };

/** True if the page asks the app to open the login. Some pages send a `target` for this, others a route name. */
function isLoginRequest(event: PageMessageEvent): boolean {
  const { target, navTarget, navigationData } = parseTrustedMessage<LoginRequest>(event) ?? {};
  return /login(Now)?$/i.test(String(target)) || [navTarget, navigationData?.stack].includes(AUTH);
}

type Options = {
  /** Sends a new token to the open page. Leave this out if the page can only read the token from its address. */
  sendToken?: (token: string | null) => void;
  /** True if the page looks the same for guests and members, so that it can stay open when the user signs in. */
  isSameForGuests?: boolean;
};

/**
 * Returns the `session` with which to load a hosted page. When it changes, the page has to reload, and the user's
 * input is lost. So it only changes if that is necessary, usually because another user has signed in. If the open
 * page only needs a new token, `sendToken` is called instead.
 */
export function usePageSession({ sendToken, isSameForGuests = false }: Options = {}) {
  const currentSession = useAppSelector((state) => state.auth);
  const { accessToken } = currentSession;
  /** The session with which the page was loaded. */
  const [pageSession, setPageSession] = useState(currentSession);
  /**
   * True if the session has expired, until the user signs in again. `currentSession.isExpired` already ends when
   * the user closes the login.
   */
  const [hasExpired, setHasExpired] = useState(currentSession.isExpired);
  const [hasRequestedLogin, setHasRequestedLogin] = useState(false);
  const isMounted = useMountedRef();

  if (accessToken && hasExpired !== currentSession.isExpired) setHasExpired(currentSession.isExpired);

  /** True if the user has signed in or out, and the open page can't continue with that. */
  function needsReload(): boolean {
    if (accessToken === pageSession.accessToken) return false;
    // The page has asked for the login, and only a reload can give it the new token.
    if (hasRequestedLogin && !sendToken) return true;
    const isSignedOut = !accessToken;
    // After an expired session, the same user may sign in again and continue in the page. So don't reload it.
    if (isSignedOut) return !hasExpired;
    const isOtherUser = getMemberKey(currentSession) !== getMemberKey(pageSession);
    return isOtherUser && !isSameForGuests;
  }
  if (needsReload()) {
    setPageSession(currentSession);
    setHasRequestedLogin(false);
  }

  /** The latest token that the page knows, from its address or from `sendToken`. */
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
   * Called when the page asks for the login. The user may have signed in already, and the page only has an old
   * token. Then the page reloads with the new token. Returns false if the login has to open.
   */
  async function tryToContinueWithoutLogin(): Promise<boolean> {
    setHasRequestedLogin(true);
    // Any request shows whether the session is still valid. If it has expired, this opens the login by itself.
    if (accessToken) await fetchUserInfo().catch(() => undefined);
    const { auth: latestSession } = getStore().getState();
    if (latestSession.isExpired || !isMounted.current) return true;

    const hasPageLatestToken = latestSession.accessToken === pageSession.accessToken;
    // The user has signed out, and the page knows that from `sendToken`.
    const isSignOutKnown = !latestSession.accessToken && sendToken !== undefined;
    if (hasPageLatestToken || isSignOutKnown) return false;
    setPageSession(latestSession);
    return true;
  }

  /**
   * Call this for each message of the page. `runHandler` handles the message. If the page asks for the login, this only
   * calls `runHandler` if the login really has to open.
   */
  async function handlePageMessage(event: PageMessageEvent, runHandler: () => void): Promise<void> {
    const asksForLogin = isLoginRequest(event) && !event.isCovered;
    if (asksForLogin && (await tryToContinueWithoutLogin())) return;
    runHandler();
  }

  return { session: pageSession, handlePageMessage };
}
