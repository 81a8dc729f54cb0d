import { useEffect, type ReactNode } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { POLICY_TITLES } from '@/core/navigation/policyRoute';

import { EditionFrame } from './EditionFrame';
import { CommunityPolicyPageV1, CommunityPolicyPageV2 } from './hostedPolicies';

const EDITIONS: Record<string, ReactNode> = {
  'Ver 1.0': <CommunityPolicyPageV1 />,
  'Ver 2.0': <CommunityPolicyPageV2 />,
};

export default function CommunityPolicyScreen() {
  useEffect(() => sendLogEvent({ braze: 'view_community_policy' }), []);
  return (
    <EditionFrame
      title={POLICY_TITLES.communityPolicy}
      editions={Object.keys(EDITIONS)}
      currentEdition="Ver 2.0"
    >
      {(edition) => EDITIONS[edition]}
    </EditionFrame>
  );
}
