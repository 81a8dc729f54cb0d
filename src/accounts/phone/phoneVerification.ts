import { useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { getOpenScreens } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector, type RootState } from '@/core/state/store';

import { clearPhoneDataAction, setPhoneAuthAction, setPhoneErrorAction } from './authenticatePhoneSlice';

// A phone verification is what the user has typed and what the server has answered: the number, the code, the
// errors. The store has room for only one. But two open screens may each verify a phone number: the account edit, for
// example, and above it the search for a forgotten password.
//
// So the store contains the verification of the topmost form. That of a form below is saved in `openForms`, and goes
// back into the store when the form above it closes.

type Verification = RootState['authenticatePhone'];

/** `screenKey` is the key of the form's route. `savedVerification` is set while another form is open above it. */
type VerificationForm = { screenKey: string; savedVerification?: Verification };

/** All open forms that verify a phone number. The last one is the topmost. */
const openForms: VerificationForm[] = [];

/** Returns the verification of the form on this screen, even if another form is open above it. */
export const selectPhoneVerification = (screenKey: string, state: RootState): Verification =>
  openForms.find((form) => form.screenKey === screenKey)?.savedVerification ?? state.authenticatePhone;

const isScreenOpen = (screenKey: string) =>
  getOpenScreens().some(({ state }) => state?.routes.some(({ key }) => key === screenKey));

/** Returns the verification of the form on the current screen. */
export function usePhoneVerification(): Verification {
  const { key } = useRoute();
  return useAppSelector((state) => selectPhoneVerification(key, state));
}

/**
 * Clears the phone verification in the store when the calling form opens. When the form closes, the verification of the
 * form below it returns into the store.
 */
export function useResetPhoneVerificationOnOpen(): void {
  const dispatch = useAppDispatch();
  const { key } = useRoute();
  const currentVerification = useAppSelector((state) => state.authenticatePhone);

  const saveVerificationOfFormBelow = useEffectEvent(() => {
    const formBelow = openForms.at(-1);
    if (!formBelow) return;
    formBelow.savedVerification = currentVerification;
    dispatch(clearPhoneDataAction());
    // The new form starts with the phone number of the form below it. But a form that has just closed, and whose screen
    // is still sliding out, doesn't count.
    if (isScreenOpen(formBelow.screenKey))
      dispatch(setPhoneAuthAction({ phone: currentVerification.phoneAuth.phone }));
  });

  useEffect(() => {
    saveVerificationOfFormBelow();
    const form: VerificationForm = { screenKey: key };
    openForms.push(form);
    return () => {
      const isTopmost = openForms.at(-1) === form;
      openForms.splice(openForms.indexOf(form), 1);
      // The store contains the verification of the topmost form. Leave it alone if that is another form.
      if (!isTopmost) return;

      dispatch(clearPhoneDataAction());
      const formBelow = openForms.at(-1);
      if (!formBelow?.savedVerification) return;
      dispatch(setPhoneAuthAction(formBelow.savedVerification.phoneAuth));
      dispatch(setPhoneErrorAction(formBelow.savedVerification.error));
      formBelow.savedVerification = undefined;
    };
  }, [dispatch, key]);
}
