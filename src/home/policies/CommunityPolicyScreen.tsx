import { useEffect, type ReactNode } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { POLICY_TITLES } from '@/core/navigation/policyRoute';

import { CommunityPolicyPageV1, CommunityPolicyPageV2 } from './hostedPolicies';
import { VersionedDocument } from './VersionedDocument';

const PAGES_BY_VERSION: Record<string, ReactNode> = {
  'Ver 1.0': <CommunityPolicyPageV1 />,
  'Ver 2.0': <CommunityPolicyPageV2 />,
};

/** The rules of the community. The user can also read earlier versions. */
export default function CommunityPolicyScreen() {
  useEffect(() => sendLogEvent({ braze: 'view_community_policy' }), []);
  return (
    <VersionedDocument
      title={POLICY_TITLES.communityPolicy}
      versions={Object.keys(PAGES_BY_VERSION)}
      defaultVersion="Ver 2.0"
    >
      {(version) => PAGES_BY_VERSION[version]}
    </VersionedDocument>
  );
}
