import { useRoute } from '@react-navigation/native';

import { ACCOUNT_MODIFY } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';

import { useOnChangeModifyUser } from '../accountEditHooks';
import { useOnChangeSignUpForm } from '../signup/signUpFormHooks';
import type { SignUpForm } from '../signup/signupSlice';

type ProfileChoices = Pick<SignUpForm, 'birth' | 'gender' | 'residence' | 'buyCount'>;

/**
 * Returns the values of the profile fields, and a function that changes them.
 *
 * Two forms contain these fields: the sign-up, and the form in which members edit their account. `isModify` is true for
 * the account edit and false for the sign-up. Without `isModify`, the current screen decides.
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
