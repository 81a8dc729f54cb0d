import { createAction, createSlice, type PayloadAction } from '@reduxjs/toolkit';

export type AuthState = {
  guestAccessToken: string | null;
  accessToken: string | null;
  temporaryToken: string | null;
  nickname: string | null;
  userId: number | null;
  needPasswordChange: boolean | string | null;
  auth: string | null;
  certified_date: string | null;
  isSocialOnly: boolean | string | null;
  platform: string[];
  /** The server refuses the token. The member is asked to sign in again, and until then all stays as it was. */
  isExpired: boolean;
};

type KeptFields = 'guestAccessToken' | 'temporaryToken' | 'certified_date' | 'isExpired';

/** What a sign-in hands over. The server spells the certification date `certified_data`. */
export type LoginPayload = Omit<AuthState, KeptFields> & { certified_data: string | null };

const signedOut = {
  accessToken: null,
  nickname: null,
  userId: null,
  needPasswordChange: null,
  auth: null,
  certified_date: null,
  isSocialOnly: null,
  platform: [],
  isExpired: false,
} satisfies Partial<AuthState>;

const initialState: AuthState = { guestAccessToken: null, temporaryToken: null, ...signedOut };

/** Tells one member from another. Nobody is null, and a new token is still the same member's. */
export const memberKeyOf = ({ accessToken, userId }: AuthState) => accessToken && (userId ?? accessToken);

/** A guest session outlives the member's: only `handleGuestCleanUpAction` ends it. */
export const clearMember = (state: AuthState): AuthState => ({ ...state, ...signedOut });

export const authSlice = createSlice({
  name: 'Auth',
  initialState,
  reducers: {
    successLoginAction: (state, { payload }: PayloadAction<LoginPayload>) => {
      state.accessToken = payload.accessToken;
      state.nickname = payload.nickname;
      state.userId = payload.userId;
      state.needPasswordChange = payload.needPasswordChange;
      state.auth = payload.auth;
      state.certified_date = payload.certified_data;
      state.isSocialOnly = payload.isSocialOnly;
      state.platform = payload.platform;
      state.isExpired = false;
    },
    /** The payload is the address of the refused request. `sessionSaga` opens the login. */
    expireSessionAction: (state, _: PayloadAction<string>) => {
      state.isExpired = state.accessToken !== null;
    },
    successLogoutAction: clearMember,
    handleCleanUpAction: clearMember,
    successGuestLoginAction: (state, { payload }: PayloadAction<{ guestAccessToken: string }>) => {
      state.guestAccessToken = payload.guestAccessToken;
    },
    handleGuestCleanUpAction: (state) => {
      state.guestAccessToken = null;
    },
    successCertificationAction: (state, { payload }: PayloadAction<{ certified_data: string | null }>) => {
      state.certified_date = payload.certified_data;
    },
    successSocialLoginAction: (state, { payload }: PayloadAction<{ temporaryToken: string }>) => {
      state.temporaryToken = payload.temporaryToken;
    },
    handleTemporaryTokenCleanUpAction: (state) => {
      state.temporaryToken = null;
    },
    setAccessTokenAction: (state, { payload }: PayloadAction<{ accessToken: string }>) => {
      state.accessToken = payload.accessToken;
    },
    /** Another browser tab has stored this session. */
    followStoredSessionAction: (_state, { payload }: PayloadAction<AuthState>) => payload,
  },
});

export const {
  successLoginAction,
  expireSessionAction,
  successLogoutAction,
  handleCleanUpAction,
  successGuestLoginAction,
  handleGuestCleanUpAction,
  successCertificationAction,
  successSocialLoginAction,
  handleTemporaryTokenCleanUpAction,
  setAccessTokenAction,
  followStoredSessionAction,
} = authSlice.actions;

// `watchMember` dispatches these two, whichever way the session has changed.

/** Somebody signs in or out. A slice that holds what the server told the one before empties itself. */
export const memberChangeAction = createAction('Auth/memberChange');

/** Another member has signed in than the one before. What was being written goes too. */
export const otherMemberAction = createAction('Auth/otherMember');
