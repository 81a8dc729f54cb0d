import { useRoute } from '@react-navigation/native';

import { ACCOUNT_MODIFY } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';

import { useOnChangeModifyUser } from '../accountEditHooks';
import { useOnChangeSignUpForm } from '../signup/signUpFormHooks';
import type { SignUpForm } from '../signup/signupSlice';

type ProfileChoices = Pick<SignUpForm, 'birth' | 'gender' | 'residence' | 'buyCount'>;

/**
 * Returns the profile fields of the form on this screen, and a function that changes them. The form is either the
 * sign-up or the account edit. If `isEditingAccount` is missing, the name of the route says which of them.
 */
export function useProfileForm(isEditingAccount?: boolean) {
  const { name } = useRoute();
  const isAccountEdit = isEditingAccount ?? name === ACCOUNT_MODIFY;
  const form = useAppSelector((state) => (isAccountEdit ? state.user.user : state.signup.form));
  const changeAccount = useOnChangeModifyUser();
  const changeSignUp = useOnChangeSignUpForm();
  const change: (changes: Partial<ProfileChoices>) => void = isAccountEdit ? changeAccount : changeSignUp;
  return { form, change };
}
