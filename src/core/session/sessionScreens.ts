export type SessionScreens = {
  /** The server refuses the session: the login opens over the screen in use. */
  askToSignIn: (failedUrl: string) => void;
  /** Another member has signed in: no screen keeps anything of the former one. */
  closeFormer: () => void;
  /** The member has signed in in another browser tab, so a login that is open here has served its purpose. */
  leaveLogin: () => void;
};

/** What a change of the session does to the screens. */
export const sessionScreens: SessionScreens = {
  askToSignIn: () => undefined,
  closeFormer: () => undefined,
  leaveLogin: () => undefined,
};

/** Screens need the navigation and the features: the app hands these in at start. */
export const attachSessionScreens = (screens: SessionScreens) => void Object.assign(sessionScreens, screens);
