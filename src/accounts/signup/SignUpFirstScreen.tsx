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

/** True if the user would lose typed text by closing this sign-up. `screenKey` is the route key of its first page. */
function hasUnsavedInput(screenKey: string): boolean {
  // All open sign-ups share one form in the store. So nothing is lost while another sign-up is open below this one.
  const isLowestSignUp = listSignUpRouteKeys()[0] === screenKey;
  if (!isLowestSignUp) return false;
  const state = getStore().getState();
  const { email, password } = state.signup.form;
  // Check the SMS code and not the phone number: the app may have filled in the number from a guest's data.
  const { authNumber } = selectPhoneVerification(screenKey, state).phoneAuth;
  return !!(email || password || authNumber);
}

/** The first page of the sign-up. It stays open below the second page, and clears the data of both when it closes. */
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
      // These modals belong to the second page, and open when the server answers. If that page has closed before, they
      // must not appear in the next sign-up.
      dispatch(handleModalCloseAction('isGuestCheckShow'));
      dispatch(handleModalCloseAction('isNoticeDeleteAccountShow'));
    };
  }, [dispatch, key]);

  useEffect(() => {
    if (!guest) return;
    const { signup, authenticatePhone } = getStore().getState();
    dispatch(setSignUpFormAction({ idUserGuest: guest.id_user_guest, name: signup.form.name || guest.sign }));
    // The user may have typed another number while the guest's data were loading. Don't overwrite it.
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
