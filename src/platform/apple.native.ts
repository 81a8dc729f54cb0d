import { AppleAuthenticationScope, signInAsync } from 'expo-apple-authentication';

import type { Apple } from './apple';

export const apple: Apple = {
  signIn: async ({ nonce, state }) => {
    const requestedScopes = [AppleAuthenticationScope.EMAIL, AppleAuthenticationScope.FULL_NAME];
    const answer = await signInAsync({ requestedScopes, nonce, state });
    const { authorizationCode: code, identityToken, email, fullName } = answer;
    if (!code || !identityToken) throw new Error('Apple gave no authorization.');
    const name = { givenName: fullName?.givenName ?? null, familyName: fullName?.familyName ?? null };
    return {
      nonce,
      state: answer.state ?? state,
      code,
      identityToken,
      ...(email && { user: { email, ...name } }),
    };
  },
};
