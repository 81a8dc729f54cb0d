import { useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { getStore, useAppDispatch } from '@/core/state/store';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';

import { addOriginToEventName } from '../accountEvents';
import { handleModalCloseAction } from '../modalSlice';
import { setPhoneAuthAction } from '../phone/authenticatePhoneSlice';
import { selectScreenVerification } from '../phone/screenVerification';
import { listSignUpKeys } from '../signInStacks';
import { useGuestInfo } from '../userQueries';
import { SignUpFirst } from './SignUpFirst';
import { SignUpPage } from './SignUpPage';
import { useSignUpParams } from './signUpParams';
import { clearSignUpFormAction, setSignUpFormAction } from './signupSlice';

/** The number itself may come from a guest's record. Its code was typed here. */
function isBegun(screen: string): boolean {
  // Nothing is lost while the form beneath goes on.
  if (listSignUpKeys()[0] !== screen) return false;
  const state = getStore().getState();
  const { email, password } = state.signup.form;
  return !!(email || password || selectScreenVerification(screen, state).phoneAuth.authNumber);
}

/** Stays open beneath the second page, and so holds the whole form: closing it forgets what was typed. */
export default function SignUpFirstScreen() {
  const dispatch = useAppDispatch();
  const { key } = useRoute();
  const { from, isGuest } = useSignUpParams();
  const guest = useGuestInfo(!!isGuest);

  const reportView = useEffectEvent(() =>
    sendLogEvent(
      { braze: 'view_signup', airbridge: addOriginToEventName(from, 'view_signup') },
      { braze: { from }, airbridge: { action: '회원가입 화면', from } },
    ),
  );

  useEffect(() => {
    reportView();
    // The one that was given up for this one may still slide out.
    if (listSignUpKeys().every((open) => open === key)) dispatch(clearSignUpFormAction());
    return () => {
      if (listSignUpKeys().length > 0) return;
      dispatch(clearSignUpFormAction());
      // An answer that came after the second page had closed would open its dialog in the next sign-up.
      dispatch(handleModalCloseAction('isGuestCheckShow'));
      dispatch(handleModalCloseAction('isNoticeDeleteAccountShow'));
    };
  }, [dispatch, key]);

  useEffect(() => {
    if (!guest) return;
    const { signup, authenticatePhone } = getStore().getState();
    dispatch(setSignUpFormAction({ idUserGuest: guest.id_user_guest, name: signup.form.name || guest.sign }));
    // The number may have been typed, and verified, meanwhile.
    if (!authenticatePhone.phoneAuth.phone) dispatch(setPhoneAuthAction({ phone: guest.phone }));
  }, [dispatch, guest]);

  return (
    <>
      <DiscardGuard hasUnsavedInput={() => isBegun(key)} />
      <SignUpPage>
        <SignUpFirst />
      </SignUpPage>
    </>
  );
}
