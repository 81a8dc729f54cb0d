import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { AUTH } from '@/core/navigation/routeNames';
import { getMemberKey } from '@/core/session/authSlice';
import { fetchUserInfo } from '@/core/session/fetchUserInfo';
import { getStore, useAppSelector } from '@/core/state/store';
import { useMountedRef } from '@/core/useMountedRef';
import type { PageMessageEvent } from '@/platform/hostedPage';

import { readPageMessage, type PageMessage } from './pageMessages';

type LoginRequest = PageMessage & { navTarget?: string; navigationData?: { stack?: string } };

/** Pages have targets of their own for it, or name the route. */
function asksToSignIn(event: PageMessageEvent): boolean {
  const { target, navTarget, navigationData } = readPageMessage<LoginRequest>(event) ?? {};
  return /login(Now)?$/i.test(String(target)) || [navTarget, navigationData?.stack].includes(AUTH);
}

type Options = {
  /** Tells the open page who is signed in now. Without it, the page learns that from its address alone. */
  sendToken?: (token: string | null) => void;
  /** Guests see what members see, and go on in the same page when they sign in. */
  isSameForGuests?: boolean;
};

/**
 * The session that a hosted page is loaded with. Another one loads the page anew, and loses what was typed into it. So
 * the page is told of a new token, and stays while its visitor is the same: also when a session has expired, and its login
 * was closed.
 */
export function usePageSession({ sendToken: tell, isSameForGuests = false }: Options = {}) {
  const session = useAppSelector((state) => state.auth);
  const { accessToken } = session;
  const [handed, setHanded] = useState(session);
  const [isExpired, setExpired] = useState(session.isExpired);
  const [isRefused, setRefused] = useState(false);
  const isMounted = useMountedRef();

  if (accessToken && isExpired !== session.isExpired) setExpired(session.isExpired);

  function isDue(): boolean {
    if (isRefused && !tell) return true;
    if (!accessToken) return !isExpired;
    return getMemberKey(session) !== getMemberKey(handed) && !isSameForGuests;
  }
  const isNew = accessToken !== handed.accessToken;
  if (isNew && isDue()) {
    setHanded(session);
    setRefused(false);
  }

  // A login may bring back the token that the page was loaded with, after it was told that there is none.
  const known = useRef(accessToken);
  const tellNews = useEffectEvent(() => {
    if (known.current !== accessToken) tell?.(accessToken);
    known.current = accessToken;
  });
  useEffect(() => {
    known.current = handed.accessToken;
  }, [handed]);
  useEffect(() => tellNews(), [accessToken]);

  /** Runs what the page asks for. But a login may have taken place already, and the page has not heard of it. */
  async function handlePageMessage(event: PageMessageEvent, run: () => void): Promise<void> {
    if (asksToSignIn(event) && !event.isCovered) {
      setRefused(true);
      // Or that session has ended, too. The server knows, and its refusal opens the login, as for every request.
      if (accessToken) await fetchUserInfo().catch(() => undefined);
      const { auth } = getStore().getState();
      if (auth.isExpired || !isMounted.current) return;
      const isNews = auth.accessToken !== handed.accessToken;
      if (isNews && (auth.accessToken || !tell)) return setHanded(auth);
    }
    run();
  }

  return { session: handed, hear: handlePageMessage };
}
