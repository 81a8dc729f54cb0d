import { useState } from 'react';

import type { Refusal } from '@/core/api/requestFailure';
import { isEmpty } from '@/core/utils';

/** The refusals whose message is meant for whoever signs in. */
const EXPLAINED_STATUSES = [301, 317, 401];

/** What a login form holds. `id` is a member's e-mail address or a guest's phone number, if `params` bring one. */
export function useLoginFields(params: object, givenId?: string) {
  const [filledFrom, setFilledFrom] = useState(params);
  const [id, setId] = useState(givenId ?? '');
  const [password, setPassword] = useState('');
  /** The server's refusal. It stands until either field is edited. */
  const [error, setError] = useState<string | false>(false);

  // The searches for the ID and the password come back to this very form, with new parameters.
  if (params !== filledFrom) {
    setFilledFrom(params);
    if (!isEmpty(params)) {
      setId(givenId ?? id);
      // A found ID goes with the password that was typed. Without one, a new password is on its way.
      if (!givenId) setPassword('');
      setError(false);
    }
  }

  function changeId(text: string): void {
    setError(false);
    setId(text);
  }

  function changePassword(text: string): void {
    setError(false);
    setPassword(text);
  }

  function explain({ status, data }: Refusal): boolean {
    const message = EXPLAINED_STATUSES.includes(status) && data?.message;
    setError(message || false);
    return !!message;
  }

  return { id, password, error, changeId, changePassword, explain };
}
