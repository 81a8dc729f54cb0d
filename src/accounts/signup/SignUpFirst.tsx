/*
 * Shows the first sign-up page for members and guests, and leads to the second page of the same
 * stack. The route's `platform` decides between the fields for a new e-mail account and a
 * read-only address for a social one. The fields and this page share the form through the sign-up
 * hooks, which also decide when the button is enabled.
 */
import { useNavigation, useRoute } from '@react-navigation/native';

import { AUTH_PHONE_MODE } from '@/core/config/constants';
import { GUEST_SIGN_UP_FIRST, GUEST_SIGN_UP_SECOND, SIGN_UP_SECOND } from '@/core/navigation/routeNames';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { LabeledInput } from '@/ui/inputs/TextInputs';

import { CredentialFields } from './CredentialFields';
import { useLogClick, useLogView } from './signUpEvents';
import { useIsActiveSignUpFirstSubmit, useOnBlurPasswordForm } from './signUpFormHooks';
import { useStorePlatformEmailOnFocus, useSignUpParams } from './signUpParams';
import { TermsAgreement } from './TermsAgreement';
import { MarginBottomBlock } from '../form/MarginBlocks';
import { AuthenticatePhone } from '../phone/AuthenticatePhone';
import { getPlatformImageUrl } from '../social/socialPlatforms';

/** The first page of the sign-up: e-mail address and password, phone number, and agreements. */
export function SignUpFirst() {
  const navigation = useNavigation();
  const route = useRoute();
  const { from, platform, email } = useSignUpParams();
  const canContinue = useIsActiveSignUpFirstSubmit(platform);
  const checkPasswords = useOnBlurPasswordForm();
  const logClick = useLogClick();
  // The shown address comes from the store and not from the route's `email`. The hook runs for
  // e-mail accounts too, which leaves their platform address empty.
  const platformEmail = useStorePlatformEmailOnFocus();

  useLogView('view_signup_page1', '회원가입 1페이지 화면');

  // The click is logged before the check, so a press that is stopped by a weak password counts
  // too.
  function openSecondPage(): void {
    logClick('signup_page1_next_click', '회원가입 1페이지 다음 클릭');
    // A password is usually checked when its field loses the focus. On a phone, the field may still be focused now, so
    // check the password again.
    const isEmailAccount = !platform;
    // A social sign-up has no password fields, so the check would have nothing to test.
    if (isEmailAccount && !checkPasswords()) return;
    // The member's second page needs these parameters, because it also stores the platform address
    // from its own route. The guest's page gets none.
    if (route.name === GUEST_SIGN_UP_FIRST) navigation.navigate(GUEST_SIGN_UP_SECOND);
    else navigation.navigate(SIGN_UP_SECOND, { from, platform, email });
  }

  return (
    <>
      {platform ? (
        <MarginBottomBlock>
          <LabeledInput
            label="이메일"
            placeholder=""
            editable={false}
            value={platformEmail}
            imageUrl={getPlatformImageUrl(platform)}
          />
        </MarginBottomBlock>
      ) : (
        <CredentialFields />
      )}
      <MarginBottomBlock>
        <AuthenticatePhone mode={AUTH_PHONE_MODE.SIGN_UP} />
      </MarginBottomBlock>
      <MarginBottomBlock>
        <TermsAgreement />
      </MarginBottomBlock>
      <FullWidthButton text="다음" disabled={!canContinue} onPress={openSecondPage} />
    </>
  );
}
