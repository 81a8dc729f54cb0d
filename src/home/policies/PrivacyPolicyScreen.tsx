/*
 * Shows the selected version of the privacy policy inside the frame that offers the version list.
 * Version 1.0 comes from text in the app, and later ones from a hosted page whose address contains
 * the version's digit.
 */
import { POLICY_TITLES } from '@/core/navigation/policyRoute';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';

import { PrivacyPolicyPage } from './hostedPolicies';
import { PrivacyPolicyV1 } from './PrivacyPolicyV1';
import { VersionedDocument } from './VersionedDocument';

/**
 * Newest first. Each number must be a single digit, because `getVersionNumber` reads one
 * character.
 */
const PRIVACY_POLICY_VERSION_LIST = [8, 7, 6, 5, 4, 3, 2, 1].map((digit) => `Ver ${digit}.0`);

/** Returns the "5" of "Ver 5.0". */
const getVersionNumber = (version: string) => version.charAt('Ver '.length);

/** The privacy policy. The user can also read earlier versions. */
export default function PrivacyPolicyScreen() {
  const { privacyVersion } = useRemoteVariables().variables.policy;
  return (
    <VersionedDocument
      title={POLICY_TITLES.privacy}
      versions={PRIVACY_POLICY_VERSION_LIST}
      defaultVersion={privacyVersion}
    >
      {(version) =>
        version === 'Ver 1.0' ? (
          <PrivacyPolicyV1 />
        ) : (
          <PrivacyPolicyPage version={getVersionNumber(version)} />
        )
      }
    </VersionedDocument>
  );
}
