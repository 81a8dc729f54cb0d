export type Kakao = {
  /** Rejects when the user cancels or the sign-in fails. */
  login(): Promise<{ accessToken: string }>;
};

export const kakao: Kakao = {
  login: () => Promise.reject(new Error('A browser has no Kakao SDK.')),
};
