/*
 * Keeps what the user enters during the sign-up, the error for each field and the social account
 * in use. The `request…` reducers leave the state alone: their actions are signals for
 * `signupSaga`, which calls the server and answers with success, failure or form actions. At
 * submission, `toSignUpRecord` reads the form and `platformEmail` from here. Clearing the form
 * keeps the platform and its address, which have their own setters.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { LOGIN_TYPE } from '@/core/config/constants';

import { EMPTY_PROFILE } from '../profile/emptyProfile';
import type { Gender } from '../profileLabels';

/** The form shows the `label`, and the server gets the `value`. */
type Choice<Value> = { value: Value; label: string };

export type SignUpForm = {
  /** True if the duplicate check has found that nobody else has this e-mail address. */
  isNotDuplicateEmail: boolean;
  /**
   * The typed address. A social sign-up sends it only if `platformEmail` is empty.
   */
  email: string;
  password: string;
  /**
   * Not sent to the server, but editing it during the guest check cancels the submission.
   */
  passwordCheck: string;
  privacyAgreement: boolean;
  serviceAgreement: boolean;
  thirdPartyAgreement: boolean;
  locationAgreement: boolean;
  name: string;
  isNotDuplicateNickname: boolean;
  nickname: string;
  birth: { value: string };
  gender: Choice<Gender>;
  residence: Choice<string>;
  buyCount: Choice<number>;
  /**
   * Sent as `sns_type`.
   */
  sso: number;
  /** The ID of the guest who has requested consultations with the new member's phone number, or null. */
  idUserGuest: number | null;
  /** False if the new member wants to keep the guest's consultations. */
  isNew: boolean;
  linkKavrinAccount?: boolean;
  duplicateEmail: string;
};

/**
 * False means no error; a string is the message for that field.
 */
type SignUpError = Record<'email' | 'nickname' | 'password' | 'passwordCheck' | 'name', string | false>;

export type SocialAccount = { email: string; platform: string };
export type SubmitRequest = {
  deviceId: string;
  from: string | undefined;
  platform: string;
  /** The verified phone number. If it is missing, the number in the store is submitted. */
  phone?: string;
};

type SignUpState = {
  form: SignUpForm;
  error: SignUpError;
  /** The address of the Kakao or Apple account with which the user signs up. Empty for an e-mail account. */
  platformEmail: string;
  platform: string;
};

/**
 * `EMPTY_PROFILE` supplies the fields not listed here, such as the name, nickname, birth and
 * gender.
 */
const initialState: SignUpState = {
  form: {
    isNotDuplicateEmail: false,
    email: '',
    password: '',
    passwordCheck: '',
    privacyAgreement: false,
    serviceAgreement: false,
    thirdPartyAgreement: false,
    locationAgreement: false,
    ...EMPTY_PROFILE,
    sso: LOGIN_TYPE.KAVRIN,
    idUserGuest: null,
    isNew: true,
    linkKavrinAccount: undefined,
    duplicateEmail: '',
  },
  error: { email: false, nickname: false, password: false, passwordCheck: false, name: false },
  platformEmail: '',
  platform: '',
};

type ErrorAction = PayloadAction<Partial<SignUpError> | undefined>;

/**
 * Changes only the fields in the payload: `{ nickname: 'x' }` leaves an e-mail error in place.
 * Without a payload nothing changes, as `Object.assign` ignores undefined.
 */
const mergeError = (state: SignUpState, { payload }: ErrorAction) => {
  Object.assign(state.error, payload);
};

/** The form of the sign-up, which has two pages. */
export const signupSlice = createSlice({
  name: 'SignUp',
  initialState,
  reducers: {
    // The merge is shallow, so `birth` or `gender` must be passed whole. The saga looks at which
    // keys are present, not at their values: passing `email` cancels a running e-mail check even
    // if the text is the same.
    setSignUpFormAction: (state, { payload }: PayloadAction<Partial<SignUpForm>>) => {
      Object.assign(state.form, payload);
    },
    setSignUpErrorAction: mergeError,
    clearSignUpFormAction: (state) => {
      state.form = initialState.form;
      state.error = initialState.error;
    },

    // Returning undefined tells Immer to keep the state. The reducer exists to create a typed
    // action for the saga.
    requestCheckDuplicateEmailAction: (_state, _action: PayloadAction<{ email: string }>) => undefined,
    successCheckDuplicateEmailAction: (state) => {
      state.form.isNotDuplicateEmail = true;
      state.error.email = false;
    },
    // The saga empties the field with a separate action after this one.
    failureCheckDuplicateEmailAction: (state, action: ErrorAction) => {
      state.form.isNotDuplicateEmail = false;
      mergeError(state, action);
    },

    requestCheckDuplicateNicknameAction: (_state, _action: PayloadAction<{ nickname: string }>) => undefined,
    successCheckDuplicateNicknameAction: (state) => {
      state.form.isNotDuplicateNickname = true;
      state.error.nickname = false;
    },
    failureCheckDuplicateNicknameAction: (state, action: ErrorAction) => {
      state.form.isNotDuplicateNickname = false;
      mergeError(state, action);
    },

    // The phone number is required here, so that the submission after the check uses the number
    // that was checked.
    requestCheckGuestAction: (_state, _action: PayloadAction<SubmitRequest & { phone: string }>) => undefined,
    successCheckGuestAction: (state, { payload }: PayloadAction<number>) => {
      state.form.idUserGuest = payload;
      state.error.email = false;
      state.error.nickname = false;
    },
    failureCheckGuestAction: mergeError,

    // `phone` may be missing, as after the guest modal; the number in the store is then sent.
    requestSubmitSignUpFormAction: (_state, _action: PayloadAction<SubmitRequest>) => undefined,
    successSubmitSignUpFormAction: () => undefined,
    failureSubmitSignUpFormAction: mergeError,

    setSignUpPlatform: (state, { payload }: PayloadAction<{ platform?: string }>) => {
      state.platform = payload.platform ?? '';
    },
    clearSignUpPlatform: (state) => {
      state.platform = '';
    },
    // An empty string removes the address of an earlier social sign-up.
    setSignUpPlatformEmail: (state, { payload }: PayloadAction<{ platformEmail: string }>) => {
      state.platformEmail = payload.platformEmail;
    },
    // Stores nothing; the saga closes the keyboard and shows the notice with this account.
    handlePlatformConnectionPopupAction: (_state, _action: PayloadAction<SocialAccount>) => undefined,
  },
});

export const {
  setSignUpFormAction,
  setSignUpErrorAction,
  clearSignUpFormAction,
  requestCheckDuplicateEmailAction,
  successCheckDuplicateEmailAction,
  failureCheckDuplicateEmailAction,
  requestCheckDuplicateNicknameAction,
  successCheckDuplicateNicknameAction,
  failureCheckDuplicateNicknameAction,
  requestCheckGuestAction,
  successCheckGuestAction,
  failureCheckGuestAction,
  requestSubmitSignUpFormAction,
  successSubmitSignUpFormAction,
  failureSubmitSignUpFormAction,
  setSignUpPlatform,
  clearSignUpPlatform,
  setSignUpPlatformEmail,
  handlePlatformConnectionPopupAction,
} = signupSlice.actions;
