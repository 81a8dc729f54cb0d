import { useState } from 'react';

import type { Refusal } from '@/core/api/requestFailure';
import { isEmpty } from '@/core/utils';

/** If the server refuses a login with one of these statuses, its message is meant for the user. */
const STATUSES_WITH_MESSAGE = [301, 317, 401];

/**
 * The state of a login form. The ID is a member's e-mail address or a guest's phone number. `params` are the parameters
 * of the form's route, and `idFromParams` is the ID among them, if there is one.
 */
export function useLoginFields(params: object, idFromParams?: string) {
  const [appliedParams, setAppliedParams] = useState(params);
  const [id, setId] = useState(idFromParams ?? '');
  const [password, setPassword] = useState('');
  /** The message of a refused login. It disappears when the user edits either field. */
  const [error, setError] = useState<string | false>(false);

  // The form is still open below the search for a forgotten ID or password. When the search returns to the form, it
  // passes new parameters.
  const hasNewParams = params !== appliedParams;
  if (hasNewParams) {
    setAppliedParams(params);
    if (!isEmpty(params)) {
      setId(idFromParams ?? id);
      // Without an ID, the parameters come from the search for a forgotten password. The user gets a new password by
      // SMS, so clear the old one. After the search for the ID, the typed password may still be right.
      if (!idFromParams) setPassword('');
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

  /** Shows the server's message about a refused login. Returns false if there is no message for the user. */
  function showRefusal({ status, data }: Refusal): boolean {
    const message = STATUSES_WITH_MESSAGE.includes(status) && data?.message;
    setError(message || false);
    return !!message;
  }

  return { id, password, error, changeId, changePassword, showRefusal };
}
