import { useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { getOpenScreens } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector, type RootState } from '@/core/state/store';

import { clearPhoneDataAction, setPhoneAuthAction, setPhoneErrorAction } from './authenticatePhoneSlice';

// The store has room for only one phone verification: the typed number and code, and the errors. But two open screens
// may each verify a phone number. For example, the search for a forgotten password may be open above the account edit.
//
// So the store contains the verification of the topmost form. When a form opens above another one, the verification of
// the lower form is saved in `openForms`. It returns into the store when the upper form closes.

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

/** Moves the verification of the topmost form from `openForms` back into the store. */
function restoreVerificationOfTopmostForm(dispatch: ReturnType<typeof useAppDispatch>): void {
  dispatch(clearPhoneDataAction());
  const topmostForm = openForms.at(-1);
  if (!topmostForm?.savedVerification) return;
  dispatch(setPhoneAuthAction(topmostForm.savedVerification.phoneAuth));
  dispatch(setPhoneErrorAction(topmostForm.savedVerification.error));
  topmostForm.savedVerification = undefined;
}

/**
 * Starts a new phone verification when the calling form opens. When the form closes, the verification of the form below
 * it returns into the store.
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
    // The new form starts with the phone number of the form below it. But if the screen of that form has just closed,
    // and is only sliding out, the new form starts without a number.
    if (isScreenOpen(formBelow.screenKey))
      dispatch(setPhoneAuthAction({ phone: currentVerification.phoneAuth.phone }));
  });

  useEffect(() => {
    saveVerificationOfFormBelow();
    const form: VerificationForm = { screenKey: key };
    openForms.push(form);
    return () => {
      const wasTopmost = openForms.at(-1) === form;
      openForms.splice(openForms.indexOf(form), 1);
      // If another form is above this one, the store contains the verification of that form. Then don't change it.
      if (wasTopmost) restoreVerificationOfTopmostForm(dispatch);
    };
  }, [dispatch, key]);
}
