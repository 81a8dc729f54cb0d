export type AppleRequest = { nonce: string; state: string };

export type AppleAuthorization = AppleRequest & {
  code: string;
  identityToken: string;
  /** Apple tells who the user is at the first sign-in only, and a part of the name may be missing. */
  user?: { email: string; givenName: string | null; familyName: string | null };
};

export type Apple = {
  /** The system's request for name and e-mail. Rejects when the user cancels or the request fails. */
  signIn(request: AppleRequest): Promise<AppleAuthorization>;
};

export const apple: Apple = {
  signIn: () => Promise.reject(new Error('A browser has no Apple SDK.')),
};
