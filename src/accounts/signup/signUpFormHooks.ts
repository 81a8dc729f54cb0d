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
 * The messages that no longer hold. They go while the member still types: the buttons wait for them,
 * and a phone's press on a waiting button does no more than close the keyboard.
 */
const settledErrors = ({ email, password, passwordCheck }: SignUpForm) => ({
  ...(regExpEmail.test(email) && { email: false as const }),
  ...(regExpPassword.test(password) && { password: false as const }),
  ...(passwordCheck === password && { passwordCheck: false as const }),
});

export const hasAgreedToAll = (form: SignUpForm) =>
  form.privacyAgreement && form.serviceAgreement && form.thirdPartyAgreement;

/** Every change of a field of either page goes through the function that this gives. */
export function useOnChangeSignUpForm() {
  const dispatch = useAppDispatch();
  const form = useSignUpForm();

  return (fields: Partial<SignUpForm>) => {
    const { email, nickname } = fields;
    // A pass was given to the text as it stood.
    if (email && form.isNotDuplicateEmail) dispatch(setSignUpFormAction({ isNotDuplicateEmail: false }));
    if (nickname && form.isNotDuplicateNickname) {
      dispatch(setSignUpFormAction({ isNotDuplicateNickname: false }));
      dispatch(setSignUpErrorAction({ nickname: false }));
    }
    dispatch(setSignUpFormAction(fields));
    dispatch(setSignUpErrorAction(settledErrors({ ...form, ...fields })));
  };
}

export function useOnBlurEmailForm() {
  const dispatch = useAppDispatch();
  const { email } = useSignUpForm();
  return () => {
    dispatch(setSignUpErrorAction({ email: email !== '' && !regExpEmail.test(email) && EMAIL_FORM_ERROR }));
  };
}

/** The check shows what is wrong with the two password fields, and says whether they are in order. */
export function useOnBlurPasswordForm() {
  const dispatch = useAppDispatch();
  const { password, passwordCheck } = useSignUpForm();
  return (): boolean => {
    const isWeak = password !== '' && !regExpPassword.test(password);
    const differs = passwordCheck !== '' && passwordCheck !== password;
    dispatch(
      setSignUpErrorAction({
        password: isWeak && PASSWORD_FORM_ERROR,
        passwordCheck: differs && PASSWORD_MISMATCH_ERROR,
      }),
    );
    return !isWeak && !differs;
  };
}

/** The check takes the address in the field, or one that has only just been put there. */
export function useOnPressDuplicateEmail() {
  const dispatch = useAppDispatch();
  const form = useSignUpForm();
  return (email = form.email) => {
    if (regExpEmail.test(email)) dispatch(requestCheckDuplicateEmailAction({ email }));
    else dispatch(setSignUpErrorAction({ email: EMAIL_FORM_ERROR }));
  };
}

export function useIsActiveSignUpFirstSubmit(platform: string | undefined): boolean {
  const form = useSignUpForm();
  const error = useSignUpError();
  const isVerified = useAppSelector((state) => state.authenticatePhone.phoneAuth.authenticated);
  const hasEmail = !!form.email && form.isNotDuplicateEmail && !error.email;
  const hasPassword = !!form.password && !error.password && !error.passwordCheck;
  return isVerified && hasAgreedToAll(form) && (!!platform || (hasEmail && hasPassword));
}

export function useOnPressDuplicateNickname(from: string | undefined) {
  const dispatch = useAppDispatch();
  const { nickname } = useSignUpForm();
  return () => {
    logAction('signup_page2_nickname_click', '회원가입 닉네임 중복 확인 클릭', { from });
    dispatch(requestCheckDuplicateNicknameAction({ nickname }));
  };
}

export function useIsActiveSignUpSecondSubmit(platform: string | undefined): boolean {
  const { name, nickname, isNotDuplicateNickname, birth, buyCount } = useSignUpForm();
  const error = useSignUpError();
  const hasNickname = !!nickname && isNotDuplicateNickname && !error.nickname;
  return hasNickname && !!buyCount.label && (platform === KAKAO || (!!name && !!birth.value));
}

export function useOnPressSubmitSignUp() {
  const dispatch = useAppDispatch();
  const phone = useAppSelector((state) => state.authenticatePhone.phoneAuth.phone);
  return (deviceId: string, from: string | undefined, platform: string) => {
    dispatch(requestCheckGuestAction({ deviceId, phone, from, platform }));
  };
}
