import { useState } from 'react';

import { getStore, useAppSelector } from '@/core/state/store';

import { expireSessionAction, memberKeyOf } from './authSlice';

/**
 * The session in a hosted page's address. A new address loads the page anew and loses what was typed into it, so a
 * new token of the same member waits until the page asks for one: call `renew` when it says that it was refused.
 */
export function usePageSession() {
  const session = useAppSelector((state) => state.auth);
  const [handed, setHanded] = useState(session);
  const isSame = memberKeyOf(session) === memberKeyOf(handed);
  if (session.accessToken !== handed.accessToken && (handed.isExpired || !isSame)) setHanded(session);

  function renew(): void {
    setHanded({ ...handed, isExpired: true });
    if (session.accessToken === handed.accessToken) getStore().dispatch(expireSessionAction(''));
  }

  return { session: handed, renew };
}
