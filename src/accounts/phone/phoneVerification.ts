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

/** Returns the verification of the form on the given screen, no matter if another form is open above it. */
export const selectPhoneVerification = (screenKey: string, state: RootState): Verification =>
  openForms.find((form) => form.screenKey === screenKey)?.savedVerification ?? state.authenticatePhone;

const isScreenOpen = (screenKey: string) =>
  getOpenScreens().some(({ state }) => state?.routes.some(({ key }) => key === screenKey));

/** The verification of the form on the calling component's screen. */
export function usePhoneVerification(): Verification {
  const { key } = useRoute();
  return useAppSelector((state) => selectPhoneVerification(key, state));
}

/**
 * Starts a new verification in the store when the calling form opens, and clears it when the form closes. The
 * verification of the form below is saved meanwhile.
 */
export function useStartPhoneVerification(): void {
  const dispatch = useAppDispatch();
  const { key } = useRoute();
  const current = useAppSelector((state) => state.authenticatePhone);

  const saveVerificationOfFormBelow = useEffectEvent(() => {
    const formBelow = openForms.at(-1);
    if (!formBelow) return;
    formBelow.savedVerification = current;
    dispatch(clearPhoneDataAction());
    // Both forms are most likely about the same person, so the new one starts with the same phone number. But the
    // screen of the other form may have closed already and still be sliding out. Then its number is not copied.
    if (isScreenOpen(formBelow.screenKey)) dispatch(setPhoneAuthAction({ phone: current.phoneAuth.phone }));
  });

  useEffect(() => {
    saveVerificationOfFormBelow();
    const form: VerificationForm = { screenKey: key };
    openForms.push(form);
    return () => {
      const isTopmost = openForms.at(-1) === form;
      openForms.splice(openForms.indexOf(form), 1);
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
