import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { getHost } from '@/core/config/environment';
import { settings } from '@/core/config/settings';
import { POLICY_TITLES } from '@/core/navigation/policyRoute';
import { HostedPageLayout } from '@/integrations/pages/HostedPageLayout';

export const PrivacyPolicyPage = ({ version }: { version: number | string }) => (
  <HostedPageLayout
    url={`${getHost()}/static/privacy-policy-v${version}.html`}
    title={POLICY_TITLES.privacy}
  />
);

/** The page with the community's rules. It always comes from the production server, also in the test environments. */
const CommunityPolicyPage = ({ version }: { version: number }) => (
  <HostedPageLayout
    url={`${settings.webHost.pro}/static/community-policy-v${version}.html`}
    title={POLICY_TITLES.communityPolicy}
  />
);

export const CommunityPolicyPageV1 = () => <CommunityPolicyPage version={1} />;
export const CommunityPolicyPageV2 = () => <CommunityPolicyPage version={2} />;

/** Leaves space at the bottom for the button with which the user agrees to the policy. */
const AboveAgreeButton = ({ children }: { children: ReactNode }) => (
  <View style={styles.frame}>{children}</View>
);

export const PrivacyPolicy = () => (
  <AboveAgreeButton>
    <PrivacyPolicyPage version={5} />
  </AboveAgreeButton>
);

export const PrivacyUsagePolicy = () => (
  <AboveAgreeButton>
    <HostedPageLayout
      url={`${getHost()}/static/privacy-usage-policy-v6.html`}
      title={POLICY_TITLES.privacyUsage}
    />
  </AboveAgreeButton>
);

export const CommunityPolicy = () => (
  <AboveAgreeButton>
    <CommunityPolicyPageV2 />
  </AboveAgreeButton>
);

const styles = StyleSheet.create({ frame: { flex: 1, marginBottom: 100 } });
