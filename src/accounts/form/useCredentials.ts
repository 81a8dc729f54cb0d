import { useState } from 'react';

/** What a login form holds. `id` is a member's e-mail address or a guest's phone number. */
export function useCredentials(initialId = '') {
  const [id, setId] = useState(initialId);
  const [password, setPassword] = useState('');
  /** The server's refusal. It stands until either field is edited. */
  const [error, setError] = useState<string | false>(false);

  function changeId(text: string): void {
    setError(false);
    setId(text);
  }

  function changePassword(text: string): void {
    setError(false);
    if (!/\s/.test(text)) setPassword(text);
  }

  return { id, password, error, changeId, changePassword, setError };
}
