import { useRoute } from '@react-navigation/native';

import { ACCOUNT_MODIFY } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';

import { useOnChangeModifyUser } from '../accountEditHooks';
import { useOnChangeSignUpForm } from '../signup/signUpFormHooks';
import type { SignUpForm } from '../signup/signupSlice';

type ProfileChoices = Pick<SignUpForm, 'birth' | 'gender' | 'residence' | 'buyCount'>;

/**
 * Two forms contain the profile fields: the account edit and the sign-up. Returns the values of the form on the current
 * screen, and a function that changes them. `isModify` chooses the form in place of the screen: true for the account
 * edit, and false for the sign-up.
 */
export function useProfileForm(isModify?: boolean) {
  const { name } = useRoute();
  const isAccountEdit = isModify ?? name === ACCOUNT_MODIFY;
  const form = useAppSelector((state) => (isAccountEdit ? state.user.user : state.signup.form));
  const changeAccount = useOnChangeModifyUser();
  const changeSignUp = useOnChangeSignUpForm();
  const change: (changes: Partial<ProfileChoices>) => void = isAccountEdit ? changeAccount : changeSignUp;
  return { form, change };
}
