import { useLogClick } from './signUpEvents';
import { hasAgreedToAll, useOnChangeSignUpForm, useSignUpForm } from './signUpFormHooks';

export function useTermsAgreement() {
  const form = useSignUpForm();
  const { privacyAgreement, serviceAgreement, thirdPartyAgreement } = form;
  const change = useOnChangeSignUpForm();
  const reportClick = useLogClick();
  const isAgreedAll = hasAgreedToAll(form);

  function onPressAgreeAll(): void {
    const agrees = !isAgreedAll;
    change({ privacyAgreement: agrees, serviceAgreement: agrees, thirdPartyAgreement: agrees });
    if (agrees) reportClick('signup_page1_agree_click', '회원가입 약관 전체동의');
    else reportClick('signup_page1_disagree_click', '회원가입 약관 전체동의 해제');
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
