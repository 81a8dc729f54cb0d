import { useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { getOpenScreens } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector, type RootState } from '@/core/state/store';

import { clearPhoneDataAction, setPhoneAuthAction, setPhoneErrorAction } from './authenticatePhoneSlice';

type Verification = RootState['authenticatePhone'];

/**
 * The open forms that verify a number, from the lowest up: the account edit beneath a login, and above that the search
 * for the password. The store has the verification of the topmost one. The others keep theirs here until it closes.
 */
const forms: { screen: string; covered?: Verification }[] = [];

/** The verification of the form on this screen: the key of its route. */
export const selectScreenVerification = (key: string, state: RootState): Verification =>
  forms.find(({ screen }) => screen === key)?.covered ?? state.authenticatePhone;

const isOpen = (screen: string) =>
  getOpenScreens().some(({ state }) => state?.routes.some(({ key }) => key === screen));

export function useScreenVerification(): Verification {
  const { key } = useRoute();
  return useAppSelector((state) => selectScreenVerification(key, state));
}

/** Begins a verification for the form, and ends it with the form. */
export function useClaimVerification(): void {
  const dispatch = useAppDispatch();
  const { key } = useRoute();
  const current = useAppSelector((state) => state.authenticatePhone);

  const cover = useEffectEvent(() => {
    const below = forms.at(-1);
    if (!below) return;
    below.covered = current;
    dispatch(clearPhoneDataAction());
    // Most likely it is the same person's. A form that was left may still slide out.
    if (isOpen(below.screen)) dispatch(setPhoneAuthAction({ phone: current.phoneAuth.phone }));
  });

  useEffect(() => {
    cover();
    const form = { screen: key };
    forms.push(form);
    return () => {
      const isTopmost = forms.at(-1) === form;
      forms.splice(forms.indexOf(form), 1);
      if (!isTopmost) return;
      dispatch(clearPhoneDataAction());
      const below = forms.at(-1);
      if (!below?.covered) return;
      dispatch(setPhoneAuthAction(below.covered.phoneAuth));
      dispatch(setPhoneErrorAction(below.covered.error));
      below.covered = undefined;
    };
  }, [dispatch, key]);
}
