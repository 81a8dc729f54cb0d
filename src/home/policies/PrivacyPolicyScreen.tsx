import { POLICY_TITLES } from '@/core/navigation/policyRoute';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';

import { PrivacyPolicyPage } from './hostedPolicies';
import { PrivacyPolicyV1 } from './PrivacyPolicyV1';
import { VersionedDocument } from './VersionedDocument';

const PRIVACY_POLICY_VERSION_LIST = [8, 7, 6, 5, 4, 3, 2, 1].map((digit) => `Ver ${digit}.0`);

const getVersionNumber = (edition: string) => edition.charAt('Ver '.length);

export default function PrivacyPolicyScreen() {
  const { privacyVersion } = useRemoteVariables().variables.policy;
  return (
    <VersionedDocument
      title={POLICY_TITLES.privacy}
      editions={PRIVACY_POLICY_VERSION_LIST}
      currentEdition={privacyVersion}
    >
      {(edition) =>
        edition === 'Ver 1.0' ? (
          <PrivacyPolicyV1 />
        ) : (
          <PrivacyPolicyPage version={getVersionNumber(edition)} />
        )
      }
    </VersionedDocument>
  );
}
