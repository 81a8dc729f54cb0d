import { useEffect } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { POLICY_TITLES } from '@/core/navigation/policyRoute';

import { EditionFrame } from './EditionFrame';
import { CommunityPolicyPageV1, CommunityPolicyPageV2 } from './hostedPolicies';

export default function CommunityPolicyScreen() {
  useEffect(() => sendLogEvent({ braze: 'view_community_policy' }), []);
  return (
    <EditionFrame
      title={POLICY_TITLES.communityPolicy}
      editions={['Ver 1.0', 'Ver 2.0']}
      currentEdition="Ver 2.0"
    >
      {(edition) => (edition === 'Ver 1.0' ? <CommunityPolicyPageV1 /> : <CommunityPolicyPageV2 />)}
    </EditionFrame>
  );
}
