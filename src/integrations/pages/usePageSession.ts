import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { AUTH } from '@/core/navigation/routeNames';
import { getMemberKey } from '@/core/session/authSlice';
import { fetchUserInfo } from '@/core/session/fetchUserInfo';
import { getStore, useAppSelector } from '@/core/state/store';
import { useMountedRef } from '@/core/useMountedRef';
import type { PageMessageEvent } from '@/platform/hostedPage';

import { readPageMessage, type PageMessage } from './pageMessages';

type LoginRequest = PageMessage & { navTarget?: string; navigationData?: { stack?: string } };

/** True if the page wants to open the login. Some pages have a target for that, others name the login's route. */
function isLoginRequest(event: PageMessageEvent): boolean {
  const { target, navTarget, navigationData } = readPageMessage<LoginRequest>(event) ?? {};
  return /login(Now)?$/i.test(String(target)) || [navTarget, navigationData?.stack].includes(AUTH);
}

type Options = {
  /** Posts the new token to the open page. Leave this out if the page reads the token from its address only. */
  sendToken?: (token: string | null) => void;
  /** The page looks the same to guests and members, so it need not reload when the user signs in. */
  isSameForGuests?: boolean;
};

/**
 * Returns the session with which a hosted page is loaded: the page gets its token in the address or in headers. A new
 * token in these reloads the page, and the user loses what was typed into it. So `session` changes only if the page has
 * to reload, usually because another user has signed in. In all other cases `sendToken` posts the new token to the open
 * page.
 */
export function usePageSession({ sendToken, isSameForGuests = false }: Options = {}) {
  const currentSession = useAppSelector((state) => state.auth);
  const { accessToken } = currentSession;
  /** The session with which the page was loaded. */
  const [pageSession, setPageSession] = useState(currentSession);
  /** Stays true if the user closes the login without signing in. `currentSession.isExpired` becomes false then. */
  const [hasExpired, setHasExpired] = useState(currentSession.isExpired);
  const [hasRequestedLogin, setHasRequestedLogin] = useState(false);
  const isMounted = useMountedRef();

  if (accessToken && hasExpired !== currentSession.isExpired) setHasExpired(currentSession.isExpired);

  function needsReload(): boolean {
    if (accessToken === pageSession.accessToken) return false;
    if (hasRequestedLogin && !sendToken) return true;
    const isSignedOut = !accessToken;
    // After an expired session the user may still sign in again, and continue in the page.
    if (isSignedOut) return !hasExpired;
    const isOtherUser = getMemberKey(currentSession) !== getMemberKey(pageSession);
    return isOtherUser && !isSameForGuests;
  }
  if (needsReload()) {
    setPageSession(currentSession);
    setHasRequestedLogin(false);
  }

  /** The token that the page got last, from its address or from `sendToken`. */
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
   * Calls `runHandler` for a message of the page. The exception is a request to open the login, sent by a page that
   * doesn't know yet that the user has signed in: the page reloads with the new token instead.
   */
  async function handlePageMessage(event: PageMessageEvent, runHandler: () => void): Promise<void> {
    if (isLoginRequest(event) && !event.isCovered) {
      setHasRequestedLogin(true);
      // The session may have expired meanwhile. Then the server refuses this request, and the app opens the login.
      if (accessToken) await fetchUserInfo().catch(() => undefined);
      const { auth: latestSession } = getStore().getState();
      if (latestSession.isExpired || !isMounted.current) return;
      const isNewToken = latestSession.accessToken !== pageSession.accessToken;
      // If the user has signed out, `sendToken` has told the page already.
      const needsNewToken = isNewToken && (latestSession.accessToken || !sendToken);
      if (needsNewToken) return setPageSession(latestSession);
    }
    runHandler();
  }

  return { session: pageSession, handlePageMessage: handlePageMessage };
}
