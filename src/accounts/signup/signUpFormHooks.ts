import { logAction } from '@/core/analytics/logAction';
import { KAKAO } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import {
  EMAIL_FORM_ERROR,
  PASSWORD_FORM_ERROR,
  PASSWORD_MISMATCH_ERROR,
  regExpEmail,
  regExpPassword,
} from '../validators';
import {
  requestCheckDuplicateEmailAction,
  requestCheckDuplicateNicknameAction,
  requestCheckGuestAction,
  setSignUpErrorAction,
  setSignUpFormAction,
  type SignUpForm,
} from './signupSlice';

export const useSignUpForm = () => useAppSelector((state) => state.signup.form);
export const useSignUpError = () => useAppSelector((state) => state.signup.error);

/**
 * Returns `false` as the error of each field whose text is correct now. An old error would keep the buttons disabled.
 */
const getErrorsToClear = ({ email, password, passwordCheck }: SignUpForm) => ({
  ...(regExpEmail.test(email) && { email: false as const }),
  ...(regExpPassword.test(password) && { password: false as const }),
  ...(passwordCheck === password && { passwordCheck: false as const }),
});

export const hasAgreedToAll = (form: SignUpForm) =>
  form.privacyAgreement && form.serviceAgreement && form.thirdPartyAgreement;

/** Returns a function that changes fields of the sign-up form. */
export function useOnChangeSignUpForm() {
  const dispatch = useAppDispatch();
  const form = useSignUpForm();

  return (fields: Partial<SignUpForm>) => {
    const { email, nickname } = fields;
    // The user has changed the address or the nickname after its duplicate check. So it must be checked again.
    if (email && form.isNotDuplicateEmail) dispatch(setSignUpFormAction({ isNotDuplicateEmail: false }));
    if (nickname && form.isNotDuplicateNickname) {
      dispatch(setSignUpFormAction({ isNotDuplicateNickname: false }));
      dispatch(setSignUpErrorAction({ nickname: false }));
    }
    dispatch(setSignUpFormAction(fields));
    dispatch(setSignUpErrorAction(getErrorsToClear({ ...form, ...fields })));
  };
}

/** Returns a function that shows an error if the typed text is not an e-mail address. */
export function useOnBlurEmailForm() {
  const dispatch = useAppDispatch();
  const { email } = useSignUpForm();
  return () => {
    dispatch(setSignUpErrorAction({ email: email !== '' && !regExpEmail.test(email) && EMAIL_FORM_ERROR }));
  };
}

/** Returns a function that checks both password fields and shows their errors. It returns true if there are none. */
export function useOnBlurPasswordForm() {
  const dispatch = useAppDispatch();
  const { password, passwordCheck } = useSignUpForm();
  return (): boolean => {
    const isWeak = password !== '' && !regExpPassword.test(password);
    const isDifferent = passwordCheck !== '' && passwordCheck !== password;
    dispatch(
      setSignUpErrorAction({
        password: isWeak && PASSWORD_FORM_ERROR,
        passwordCheck: isDifferent && PASSWORD_MISMATCH_ERROR,
      }),
    );
    return !isWeak && !isDifferent;
  };
}

/** Returns a function that asks the server if the typed e-mail address is still available. */
export function useOnPressDuplicateEmail() {
  const dispatch = useAppDispatch();
  const form = useSignUpForm();
  // `form` contains a changed address only after the next render. Until then, the caller must pass the new address.
  return (email = form.email) => {
    if (regExpEmail.test(email)) dispatch(requestCheckDuplicateEmailAction({ email }));
    else dispatch(setSignUpErrorAction({ email: EMAIL_FORM_ERROR }));
  };
}

/** True if the first page is complete. A sign-up with a social `platform` needs no e-mail address and password. */
export function useIsActiveSignUpFirstSubmit(platform: string | undefined): boolean {
  const form = useSignUpForm();
  const error = useSignUpError();
  const isVerified = useAppSelector((state) => state.authenticatePhone.phoneAuth.authenticated);
  const hasEmail = !!form.email && form.isNotDuplicateEmail && !error.email;
  const hasPassword = !!form.password && !error.password && !error.passwordCheck;
  const hasCredentials = !!platform || (hasEmail && hasPassword);
  return isVerified && hasAgreedToAll(form) && hasCredentials;
}

/** Returns a function that asks the server if the typed nickname is still available. */
export function useOnPressDuplicateNickname(from: string | undefined) {
  const dispatch = useAppDispatch();
  const { nickname } = useSignUpForm();
  return () => {
    logAction('signup_page2_nickname_click', '회원가입 닉네임 중복 확인 클릭', { from });
    dispatch(requestCheckDuplicateNicknameAction({ nickname }));
  };
}

/** True if the second page is complete. A sign-up with Kakao needs no name and birth year. */
export function useIsActiveSignUpSecondSubmit(platform: string | undefined): boolean {
  const { name, nickname, isNotDuplicateNickname, birth, buyCount } = useSignUpForm();
  const error = useSignUpError();
  const hasNickname = !!nickname && isNotDuplicateNickname && !error.nickname;
  const hasPersonalData = platform === KAKAO || (!!name && !!birth.value);
  return hasNickname && !!buyCount.label && hasPersonalData;
}

/** Returns a function that submits the sign-up. */
export function useOnPressSubmitSignUp() {
  const dispatch = useAppDispatch();
  const phone = useAppSelector((state) => state.authenticatePhone.phoneAuth.phone);
  return (deviceId: string, from: string | undefined, platform: string) => {
    // First asks the server if a guest has used the new member's phone number. After that, `signupSaga.ts` submits the
    // form.
    dispatch(requestCheckGuestAction({ deviceId, phone, from, platform }));
  };
}
