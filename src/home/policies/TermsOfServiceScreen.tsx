import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';

import { TermsOfService, TermsOfServiceV1, TermsOfServiceV2 } from './policyDocuments';
import { VersionedDocument } from './VersionedDocument';

const TEXTS_BY_VERSION: Record<string, ReactNode> = {
  'Ver 3.0': <TermsOfService />,
  'Ver 2.0': <TermsOfServiceV2 />,
  'Ver 1.0': <TermsOfServiceV1 />,
};

const TERMS_VERSION_LIST = Object.keys(TEXTS_BY_VERSION);

/** The terms of service. The user can also read earlier versions. */
export default function TermsOfServiceScreen() {
  return (
    <VersionedDocument title="이용약관" versions={TERMS_VERSION_LIST} defaultVersion="Ver 3.0">
      {/* With a new key for each version, the text starts at its top. */}
      {(version) => <ScrollView key={version}>{TEXTS_BY_VERSION[version]}</ScrollView>}
    </VersionedDocument>
  );
}
