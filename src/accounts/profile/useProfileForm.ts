import { useRoute } from '@react-navigation/native';

import { ACCOUNT_MODIFY } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';

import { useOnChangeModifyUser } from '../accountEditHooks';
import { useOnChangeSignUpForm } from '../signup/signUpFormHooks';
import type { SignUpForm } from '../signup/signupSlice';

type ProfileChoices = Pick<SignUpForm, 'birth' | 'gender' | 'residence' | 'buyCount'>;

/** The form that a profile field belongs to: the account edit's on that screen, else the sign-up's. */
export function useProfileForm(isModify?: boolean) {
  const { name } = useRoute();
  const isAccountEdit = isModify ?? name === ACCOUNT_MODIFY;
  const form = useAppSelector((state) => (isAccountEdit ? state.user.user : state.signup.form));
  const changeAccount = useOnChangeModifyUser();
  const changeSignUp = useOnChangeSignUpForm();
  const change: (fields: Partial<ProfileChoices>) => void = isAccountEdit ? changeAccount : changeSignUp;
  return { form, change };
}
