import { createAction, createSlice, type PayloadAction } from '@reduxjs/toolkit';

/**
 * Who uses the app, and what leads from one state to the next. `getSignedInMember` tells who is signed in, `getContentOwner` whose
 * words the screens hold.
 *
 * - Guest: neither is anybody. What is written belongs to whoever signs in next.
 * - Member: both are the member. `successLoginAction` leads here from every state.
 * - Expired (`isExpired`): both still are. The server has refused the token (`expireSessionAction`), the login is open
 *   over the screen in use, and until it ends all stays as it was.
 * - Awaited (`isAwaited`): that login was closed (`handleCleanUpAction`). Whoever it was reads on as a guest, and is
 *   still the writer until the app restarts.
 *
 * `memberLeftAction` ends the waiting: after a logout, and when the next login is another member's.
 */
const signedOut = {
  accessToken: null as string | null,
  nickname: null as string | null,
  userId: null as number | null,
  needPasswordChange: null as boolean | string | null,
  auth: null as string | null,
  certified_date: null as string | null,
  isSocialOnly: null as boolean | string | null,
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

type KeptFields = 'guestAccessToken' | 'temporaryToken' | 'certified_date' | 'isExpired' | 'isAwaited';

/** What a sign-in hands over. The server spells the certification date `certified_data`. */
export type LoginPayload = Omit<AuthState, KeptFields> & { certified_data: string | null };

/** Tells one member from another. Nobody is null, and a new token is still the same member's. */
export const getMemberKey = ({ accessToken, userId }: AuthState) => accessToken && (userId ?? accessToken);

/** A guest's session outlives the member's: `handleGuestCleanUpAction` ends it. */
export const clearMember = (state: AuthState): AuthState => ({
  ...state,
  ...signedOut,
  isAwaited: state.isAwaited || Boolean(state.accessToken),
});

const keep = <Field extends keyof AuthState>(
  state: AuthState,
  { payload }: PayloadAction<Pick<AuthState, Field>>,
): AuthState => ({ ...state, ...payload });

// `watchMember` dispatches these two, whichever way the session has changed.

/** Somebody signs in or out. A slice that holds what the server told the one before empties itself. */
export const memberChangeAction = createAction('Auth/memberChange');

/** Another member has signed in than the one before, or that one has logged out. What was being written goes too. */
export const memberLeftAction = createAction('Auth/otherMember');

export const authSlice = createSlice({
  name: 'Auth',
  initialState,
  reducers: {
    successLoginAction: (state, { payload }: PayloadAction<LoginPayload>) => {
      const { certified_data: certified_date, ...session } = payload;
      return { ...state, ...session, certified_date, isExpired: false, isAwaited: false };
    },
    /** The payload is the address of the refused request. `sessionSaga` opens the login. */
    expireSessionAction: (state, _: PayloadAction<string>) => ({ ...state, isExpired: !!state.accessToken }),
    successLogoutAction: clearMember,
    handleCleanUpAction: clearMember,
    successGuestLoginAction: keep<'guestAccessToken'>,
    handleGuestCleanUpAction: (state) => ({ ...state, guestAccessToken: null }),
    successCertificationAction: (state, { payload }: PayloadAction<{ certified_data: string | null }>) => {
      state.certified_date = payload.certified_data;
    },
    successSocialLoginAction: keep<'temporaryToken'>,
    handleTemporaryTokenCleanUpAction: (state) => ({ ...state, temporaryToken: null }),
    setAccessTokenAction: keep<'accessToken'>,
    /** Another browser tab has stored this session. */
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
