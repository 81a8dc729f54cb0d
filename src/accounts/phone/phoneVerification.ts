import { useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { getOpenScreens } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector, type RootState } from '@/core/state/store';

import { clearPhoneDataAction, setPhoneAuthAction, setPhoneErrorAction } from './authenticatePhoneSlice';

// Several open screens may each verify a phone number: the account edit, for example, and above it the password search
// of a login. But the store has room for one verification only. It holds that of the topmost form. The verifications of
// the forms below are saved in this module, and go back into the store when the form above them closes.

type Verification = RootState['authenticatePhone'];

/** `screenKey` is the key of the route that shows the form. */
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
 * Starts a new phone verification in the store when the calling form opens, and clears it when the form closes.
 *
 * The store has room for one verification only. If another form is open below, its verification is saved in `openForms`
 * meanwhile. It goes back into the store when the calling form closes.
 */
export function useResetPhoneVerificationOnOpen(): void {
  const dispatch = useAppDispatch();
  const { key } = useRoute();
  const currentVerification = useAppSelector((state) => state.authenticatePhone);

  const replaceVerificationOfFormBelow = useEffectEvent(() => {
    const formBelow = openForms.at(-1);
    if (!formBelow) return;
    formBelow.savedVerification = currentVerification;
    dispatch(clearPhoneDataAction());
    // Both forms are most likely about the same person, so the new form starts with the same phone number. But don't
    // copy the number if the screen of the other form has already closed and is only sliding out.
    if (isScreenOpen(formBelow.screenKey))
      dispatch(setPhoneAuthAction({ phone: currentVerification.phoneAuth.phone }));
  });

  useEffect(() => {
    replaceVerificationOfFormBelow();
    const form: VerificationForm = { screenKey: key };
    openForms.push(form);
    return () => {
      const isTopmost = openForms.at(-1) === form;
      openForms.splice(openForms.indexOf(form), 1);
      // If another form is open above this one, the store contains the verification of that form.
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
