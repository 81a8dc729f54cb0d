import { useState } from 'react';

import type { Refusal } from '@/core/api/requestFailure';
import { isEmpty } from '@/core/utils';

/** When the server refuses a login with one of these statuses, the form shows the server's message. */
const STATUSES_WITH_MESSAGE = [301, 317, 401];

/**
 * The state of a login form: an ID, a password and an error message. The ID is a member's e-mail address or a guest's
 * phone number. `params` are the parameters of the login's route. `idFromParams` is the ID that they contain, if any.
 */
export function useLoginFields(params: object, idFromParams?: string) {
  const [appliedParams, setAppliedParams] = useState(params);
  const [id, setId] = useState(idFromParams ?? '');
  const [password, setPassword] = useState('');
  /** Why the server has refused the login. */
  const [error, setError] = useState<string | false>(false);

  // The login gets new parameters when the user returns from the search for a forgotten ID or password.
  const hasNewParams = params !== appliedParams;
  if (hasNewParams) {
    setAppliedParams(params);
    if (!isEmpty(params)) {
      setId(idFromParams ?? id);
      // Without an ID, the user returns from the search for a forgotten password, and gets a new password by SMS.
      const hasNewPassword = !idFromParams;
      if (hasNewPassword) setPassword('');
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

  /** Shows why the server has refused the login. Returns false if the server has sent no message for the user. */
  function showLoginRefusal({ status, data }: Refusal): boolean {
    const message = STATUSES_WITH_MESSAGE.includes(status) ? data?.message : undefined;
    setError(message || false);
    return !!message;
  }

  return { id, password, error, changeId, changePassword, showLoginRefusal };
}
