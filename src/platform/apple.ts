export type AppleRequest = { nonce: string; state: string };

export type AppleAuthorization = AppleRequest & {
  code: string;
  identityToken: string;
  /** Apple only sends this at the user's first sign-in. Either part of the name may be missing. */
  user?: { email: string; givenName: string | null; familyName: string | null };
};

export type Apple = {
  /** Opens the system's dialog for signing in with Apple. Rejects if the user cancels or the request fails. */
  signIn(request: AppleRequest): Promise<AppleAuthorization>;
};

export const apple: Apple = {
  signIn: () => Promise.reject(new Error('A browser has no Apple SDK.')),
};
