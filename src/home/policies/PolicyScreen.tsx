import { useRoute } from '@react-navigation/native';
import type { ComponentType } from 'react';

import { setSignUpFormAction, type SignUpForm } from '@/accounts/signup/signupSlice';
import { isPolicyKey, POLICY_TITLES, type PolicyKey } from '@/core/navigation/policyRoute';
import { useAppDispatch } from '@/core/state/store';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { useGoBack } from '@/ui/headers/useGoBack';

import { CommunityPolicy, PrivacyPolicy, PrivacyUsagePolicy } from './hostedPolicies';
import { LocationPolicy, TermsOfService, ThirdPartyPolicy } from './policyDocuments';
import { PolicyPageTemplate } from './PolicyPageTemplate';

type Policy = {
  Body: ComponentType;
  isScrollable: boolean;
  /** The field of the sign-up form that the agreement sets. Missing if the form doesn't ask for this policy. */
  consent?: Partial<SignUpForm>;
};

const POLICIES: Record<PolicyKey, Policy> = {
  privacyUsage: { Body: PrivacyUsagePolicy, isScrollable: false, consent: { privacyAgreement: true } },
  privacy: { Body: PrivacyPolicy, isScrollable: false },
  communityPolicy: { Body: CommunityPolicy, isScrollable: false },
  service: { Body: TermsOfService, isScrollable: true, consent: { serviceAgreement: true } },
  third: { Body: ThirdPartyPolicy, isScrollable: true, consent: { thirdPartyAgreement: true } },
  location: { Body: LocationPolicy, isScrollable: true, consent: { locationAgreement: true } },
};

/** Shows one of the policies to which users agree when they sign up. */
export default function PolicyScreen() {
  // `openPolicy` has set the key of this route to the name of the policy.
  const { key } = useRoute();
  const dispatch = useAppDispatch();
  const goBack = useGoBack();
  const policy = isPolicyKey(key) ? { ...POLICIES[key], title: POLICY_TITLES[key] } : undefined;

  function agree(): void {
    if (policy?.consent) dispatch(setSignUpFormAction(policy.consent));
    goBack();
  }

  return (
    <>
      <ScreenHeader title={policy?.title} />
      <PolicyPageTemplate isScrollable={policy?.isScrollable} isShowBorderTop onPressButton={agree}>
        {policy && <policy.Body />}
      </PolicyPageTemplate>
    </>
  );
}
