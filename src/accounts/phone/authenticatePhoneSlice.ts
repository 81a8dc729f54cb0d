import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

export type PhoneAuth = {
  /** The code as typed. */
  authNumber: string;
  authenticated: boolean;
  /** A code was sent and is still pending: the number cannot change meanwhile. */
  authenticating: boolean;
  /** A code was issued, so there is something to verify. */
  isAbleAuth: boolean;
  /** Seconds for which the pending code is still valid. */
  timer: number;
  showTimer: boolean;
  /** A time of `performance.now()`. */
  codeSentAt?: number;
  phone: string;
  /** The server's verdict on a code got lost: it may have verified the number. */
  isUnconfirmed: boolean;
};

type PhoneError = Record<'phone' | 'authNumber', string | false>;

export type AuthNumberRequest = { phone: string; mode: number };
export type AuthenticateRequest = { phone: string; number: number; email: string | false };

export const PHONE_CODE_LENGTH = 4;
export const PHONE_CODE_LIFETIME_SECONDS = 180;

/** Whether it is worth sending a code to what was typed. The server judges the rest. */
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

/** A code has been sent, or may have been. */
export const createSentCodeState = () => ({
  isAbleAuth: true,
  timer: PHONE_CODE_LIFETIME_SECONDS,
  codeSentAt: performance.now(),
  showTimer: true,
  isUnconfirmed: false,
});

/** The countdown is over, and a new code may be asked for. */
export const NO_CODE_PENDING = { showTimer: false, timer: 0, authenticating: false };

const mergeError = (state: typeof initialState, { payload }: PayloadAction<Partial<PhoneError>>) => {
  Object.assign(state.error, payload);
};

/** The one verification of a mobile number by SMS, shared by every form that needs one. */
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
      Object.assign(state.phoneAuth, createSentCodeState(), { authenticating: true });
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
