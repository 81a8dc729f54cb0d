import { useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { getStore, useAppDispatch } from '@/core/state/store';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';

import { addOriginToEventName } from '../accountEvents';
import { handleModalCloseAction } from '../modalSlice';
import { setPhoneAuthAction } from '../phone/authenticatePhoneSlice';
import { selectPhoneVerification } from '../phone/phoneVerification';
import { listSignUpRouteKeys } from '../signInStacks';
import { useGuestInfo } from '../userQueries';
import { SignUpFirst } from './SignUpFirst';
import { SignUpPage } from './SignUpPage';
import { useSignUpParams } from './signUpParams';
import { clearSignUpFormAction, setSignUpFormAction } from './signupSlice';

/** True if typed text would be lost when this sign-up closes. `screenKey` is the route key of its first page. */
function hasUnsavedInput(screenKey: string): boolean {
  // If another sign-up is open below this one, nothing is lost, because both share the form in the store.
  const isLowestSignUp = listSignUpRouteKeys()[0] === screenKey;
  if (!isLowestSignUp) return false;
  const state = getStore().getState();
  const { email, password } = state.signup.form;
  // The phone number may have been filled in from a guest's data, so it doesn't count. But the user has typed the code.
  const { authNumber } = selectPhoneVerification(screenKey, state).phoneAuth;
  return !!(email || password || authNumber);
}

/** The first page of the sign-up. It stays open below the second page. When it closes, both pages are cleared. */
export default function SignUpFirstScreen() {
  const dispatch = useAppDispatch();
  const { key } = useRoute();
  const { from, isGuest } = useSignUpParams();
  const guest = useGuestInfo(!!isGuest);

  const logView = useEffectEvent(() =>
    sendLogEvent(
      { braze: 'view_signup', airbridge: addOriginToEventName(from, 'view_signup') },
      { braze: { from }, airbridge: { action: '회원가입 화면', from } },
    ),
  );

  useEffect(() => {
    logView();
    // Start with an empty form. The form may still contain the text of a sign-up that has just closed.
    const isOnlySignUp = listSignUpRouteKeys().every((openKey) => openKey === key);
    if (isOnlySignUp) dispatch(clearSignUpFormAction());
    return () => {
      const isOtherSignUpOpen = listSignUpRouteKeys().length > 0;
      if (isOtherSignUpOpen) return;
      dispatch(clearSignUpFormAction());
      // The server may have answered after the second page had closed. Then these modals would open in the next
      // sign-up.
      dispatch(handleModalCloseAction('isGuestCheckShow'));
      dispatch(handleModalCloseAction('isNoticeDeleteAccountShow'));
    };
  }, [dispatch, key]);

  useEffect(() => {
    if (!guest) return;
    const { signup, authenticatePhone } = getStore().getState();
    dispatch(setSignUpFormAction({ idUserGuest: guest.id_user_guest, name: signup.form.name || guest.sign }));
    // The user may have typed and verified another number while the guest's data were loading. That number stays.
    if (!authenticatePhone.phoneAuth.phone) dispatch(setPhoneAuthAction({ phone: guest.phone }));
  }, [dispatch, guest]);

  return (
    <>
      <DiscardGuard hasUnsavedInput={() => hasUnsavedInput(key)} />
      <SignUpPage>
        <SignUpFirst />
      </SignUpPage>
    </>
  );
}
