import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

export type PhoneAuth = {
  /** The code that the user has typed. */
  authNumber: string;
  /** True once the phone number is verified. */
  authenticated: boolean;
  /** True while a code is pending: it was sent, and neither used nor expired. The user can't edit the number then. */
  authenticating: boolean;
  /** True if a code was sent, so that the user can type it and have it verified. */
  isAbleAuth: boolean;
  /** The seconds for which the pending code is still valid. */
  timer: number;
  showTimer: boolean;
  /** When the code was sent, as a time of `performance.now()`. */
  codeSentAt?: number;
  phone: string;
  /** True if the typed code was sent to the server, but no answer came. The server may have verified the number. */
  isUnconfirmed: boolean;
};

type PhoneError = Record<'phone' | 'authNumber', string | false>;

export type AuthNumberRequest = { phone: string; mode: number };
export type AuthenticateRequest = { phone: string; number: number; email: string | false };

export const PHONE_CODE_LENGTH = 4;
export const PHONE_CODE_LIFETIME_SECONDS = 180;

/** True if the text is as long as a mobile number. The server checks everything else. */
export const hasPhoneLength = ({ length }: string) => length === 10 || length === 11;

const initialState: { phoneAuth: PhoneAuth; error: PhoneError } = {
  phoneAuth: {
    authNumber: '',
    authenticated: false,
    authenticating: false,
    isAbleAuth: false,
    timer: PHONE_CODE_LIFETIME_SECONDS,
    showTimer: false,
    phone: '',
    isUnconfirmed: false,
  },
  error: { phone: false, authNumber: false },
};

/** Returns the changes to `PhoneAuth` that start the countdown and let the user type the code. */
export const createCodeInputState = () => ({
  isAbleAuth: true,
  timer: PHONE_CODE_LIFETIME_SECONDS,
  codeSentAt: performance.now(),
  showTimer: true,
  isUnconfirmed: false,
});

/** The changes to `PhoneAuth` after the sent code was used or has expired. The user can then request a new one. */
export const NO_CODE_PENDING = { showTimer: false, timer: 0, authenticating: false };

const mergeError = (state: typeof initialState, { payload }: PayloadAction<Partial<PhoneError>>) => {
  Object.assign(state.error, payload);
};

/**
 * The verification of a phone number by SMS. All forms share this state. `phoneVerification.ts` explains what happens
 * when several forms are open.
 */
export const authenticatePhoneSlice = createSlice({
  name: 'AuthenticatePhone',
  initialState,
  reducers: {
    setPhoneAuthAction: (state, { payload }: PayloadAction<Partial<PhoneAuth>>) => {
      Object.assign(state.phoneAuth, payload);
    },
    setPhoneErrorAction: mergeError,
    clearPhoneDataAction: () => initialState,

    requestAuthNumberAction: (_state, _action: PayloadAction<AuthNumberRequest>) => undefined,
    successAuthNumberAction: (state) => {
      Object.assign(state.phoneAuth, createCodeInputState(), { authenticating: true });
      state.error = initialState.error;
    },
    failureAuthNumberAction: (state, { payload }: PayloadAction<Partial<PhoneError> | undefined>) => {
      Object.assign(state.phoneAuth, { authenticating: false, authenticated: false });
      Object.assign(state.error, payload);
    },

    requestAgainPhoneNumberAction: (_state, _action: PayloadAction<{ phone: string }>) => undefined,
    successAgainPhoneNumberAction: (state) => {
      Object.assign(state.phoneAuth, NO_CODE_PENDING, { authenticated: false, authNumber: '' });
      state.error = initialState.error;
    },

    requestAuthenticateAction: (_state, _action: PayloadAction<AuthenticateRequest>) => undefined,
    successAuthenticateAction: (state) => {
      Object.assign(state.phoneAuth, NO_CODE_PENDING, { authenticated: true, isAbleAuth: false });
      state.error.authNumber = false;
    },
    failureAuthenticateAction: mergeError,
  },
});

export const {
  setPhoneAuthAction,
  setPhoneErrorAction,
  clearPhoneDataAction,
  requestAuthNumberAction,
  successAuthNumberAction,
  failureAuthNumberAction,
  requestAgainPhoneNumberAction,
  successAgainPhoneNumberAction,
  requestAuthenticateAction,
  successAuthenticateAction,
  failureAuthenticateAction,
} = authenticatePhoneSlice.actions;
