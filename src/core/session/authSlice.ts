import { createAction, createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { ServerFlag } from '@/core/api/isYes';

/**
 * The session, which has four states. `watchMember.ts` has two functions for them: `getSignedInMember` returns the
 * member who is signed in, and `getDraftOwner` the member whose unsent texts are on the screens.
 *
 * - Guest: both return null. What a guest writes belongs to the member who signs in next.
 * - Member: both return the member. `successLoginAction` leads here from every state.
 * - Expired (`isExpired`): both still return the member. The server has refused the token (`expireSessionAction`), and
 *   the login is open above the current screen. Everything else stays as it is until the login ends.
 * - Awaited (`isAwaited`): the user has closed that login without signing in (`handleCleanUpAction`), and continues as
 *   a guest. `getSignedInMember` returns null, but `getDraftOwner` still returns the member. The member's unsent texts
 *   stay on the screens until the app restarts, because the member may sign in again.
 *
 * `memberLeftAction` ends the Awaited state. It is dispatched after a logout, and when another member signs in.
 */
const signedOut = {
  accessToken: null as string | null,
  nickname: null as string | null,
  userId: null as number | null,
  needPasswordChange: null as ServerFlag,
  auth: null as string | null,
  certified_date: null as string | null,
  isSocialOnly: null as ServerFlag,
  platform: [] as string[],
  isExpired: false,
  isAwaited: false,
};

const initialState = {
  guestAccessToken: null as string | null,
  temporaryToken: null as string | null,
  ...signedOut,
};

export type AuthState = typeof initialState;

type FieldsNotFromServer =
  'guestAccessToken' | 'temporaryToken' | 'certified_date' | 'isExpired' | 'isAwaited';

/** The server's answer to a login. `certified_data` is the date on which the member's identity was checked. */
export type LoginPayload = Omit<AuthState, FieldsNotFromServer> & { certified_data: string | null };

/** Identifies the signed-in member, also after the token has changed. Null if nobody is signed in. */
export const getMemberKey = ({ accessToken, userId }: AuthState) => accessToken && (userId ?? accessToken);

/**
 * Returns the session after the member has signed out. `guestAccessToken` stays: a guest signs in separately, with a
 * phone number.
 */
export const getSignedOutState = (state: AuthState): AuthState => ({
  ...state,
  ...signedOut,
  // The member may sign in again, so the unsent texts stay.
  isAwaited: state.isAwaited || Boolean(state.accessToken),
});

/** A reducer that copies the fields of the payload into the state. */
const setFields = <Field extends keyof AuthState>(
  state: AuthState,
  { payload }: PayloadAction<Pick<AuthState, Field>>,
): AuthState => ({ ...state, ...payload });

// `watchMember.ts` dispatches the next two actions.

/** A member has signed in or out. Slices with a member's data from the server reset themselves. */
export const memberChangeAction = createAction('Auth/memberChange');

/** A member has logged out, or another one has signed in. The former member's unsent texts are removed as well. */
export const memberLeftAction = createAction('Auth/otherMember');

export const authSlice = createSlice({
  name: 'Auth',
  initialState,
  reducers: {
    successLoginAction: (state, { payload }: PayloadAction<LoginPayload>) => {
      const { certified_data: certified_date, ...session } = payload;
      return { ...state, ...session, certified_date, isExpired: false, isAwaited: false };
    },
    /** The payload is the URL of the refused request. `sessionSaga` opens the login. */
    expireSessionAction: (state, _: PayloadAction<string>) => ({ ...state, isExpired: !!state.accessToken }),
    successLogoutAction: getSignedOutState,
    handleCleanUpAction: getSignedOutState,
    successGuestLoginAction: setFields<'guestAccessToken'>,
    handleGuestCleanUpAction: (state) => ({ ...state, guestAccessToken: null }),
    successCertificationAction: (state, { payload }: PayloadAction<{ certified_data: string | null }>) => {
      state.certified_date = payload.certified_data;
    },
    successSocialLoginAction: setFields<'temporaryToken'>,
    handleTemporaryTokenCleanUpAction: (state) => ({ ...state, temporaryToken: null }),
    setAccessTokenAction: setFields<'accessToken'>,
    /** Replaces the session by one that another browser tab has stored. */
    followStoredSessionAction: (_state, { payload }: PayloadAction<AuthState>) => payload,
  },
  extraReducers: (builder) => builder.addCase(memberLeftAction, (state) => ({ ...state, isAwaited: false })),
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
