import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { getHost } from '@/core/config/environment';
import { POLICY_TITLES } from '@/core/navigation/policyRoute';
import { HostedPage } from '@/platform/hostedPage';
import { Typography } from '@/ui/text/Typography';

import { TOS_V3 } from './termsOfServiceV3';
import { THIRD_PARTY_CONSENT } from './thirdPartyConsent';

const LegalText = ({ children }: { children: ReactNode }) => (
  <Typography.P12 style={styles.text}>{children}</Typography.P12>
);

export const TermsOfService = () => <LegalText>{TOS_V3}</LegalText>;

export const ThirdPartyPolicy = () => (
  <LegalText>
    {THIRD_PARTY_CONSENT.split('**').map((run, index) =>
      index % 2 === 0 ? (
        run
      ) : (
        <Typography.H14 key={run} isUnderline>
          {run}
        </Typography.H14>
      ),
    )}
  </LegalText>
);

export const PrivacyUsagePolicy = () => (
  <HostedPage url={`${getHost()}/static/privacy-usage-policy-v6.html`} title={POLICY_TITLES.privacyUsage} />
);

const styles = StyleSheet.create({ text: { padding: 20, paddingBottom: 40, textAlign: 'justify' } });
