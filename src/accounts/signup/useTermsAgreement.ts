import { useLogClick } from './signUpEvents';
import { hasAgreedToAll, useOnChangeSignUpForm, useSignUpForm } from './signUpFormHooks';

/** The state of the checkboxes in `TermsAgreement`, and what a press on each of them does. */
export function useTermsAgreement() {
  const form = useSignUpForm();
  const { privacyAgreement, serviceAgreement, thirdPartyAgreement } = form;
  const change = useOnChangeSignUpForm();
  const logClick = useLogClick();
  const isAgreedAll = hasAgreedToAll(form);

  function onPressAgreeAll(): void {
    // If all boxes are checked already, the press clears them.
    const agrees = !isAgreedAll;
    change({ privacyAgreement: agrees, serviceAgreement: agrees, thirdPartyAgreement: agrees });
    if (agrees) logClick('signup_page1_agree_click', '회원가입 약관 전체동의');
    else logClick('signup_page1_disagree_click', '회원가입 약관 전체동의 해제');
  }

  return {
    isAgreedAll,
    isAgreedPrivacy: privacyAgreement,
    isAgreedService: serviceAgreement,
    isAgreedThirdParty: thirdPartyAgreement,
    onPressAgreeAll,
    onPressAgreePrivacy: () => change({ privacyAgreement: !privacyAgreement }),
    onPressAgreeService: () => change({ serviceAgreement: !serviceAgreement }),
    onPressAgreeThirdParty: () => change({ thirdPartyAgreement: !thirdPartyAgreement }),
  };
}
