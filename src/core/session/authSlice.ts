import { createSlice, isAnyOf, type PayloadAction } from '@reduxjs/toolkit';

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
};

/** What a sign-in hands over. The server spells the certification date `certified_data`. */
export type LoginPayload = Omit<AuthState, 'guestAccessToken' | 'temporaryToken' | 'certified_date'> & {
  certified_data: string | null;
};

const signedOut = {
  accessToken: null,
  nickname: null,
  userId: null,
  needPasswordChange: null,
  auth: null,
  certified_date: null,
  isSocialOnly: null,
  platform: [],
} satisfies Partial<AuthState>;

const initialState: AuthState = { guestAccessToken: null, temporaryToken: null, ...signedOut };

/** A guest session outlives the member's: only `handleGuestCleanUpAction` ends it. */
const clearMember = (state: AuthState): AuthState => ({ ...state, ...signedOut });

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

/** A member signs in or out, or the session expires. A slice that holds a member's data empties itself on it. */
export const isMemberChange = isAnyOf(successLoginAction, successLogoutAction, handleCleanUpAction);
