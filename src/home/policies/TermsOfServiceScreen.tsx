import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';

import { EditionFrame } from './EditionFrame';
import { TermsOfService, TermsOfServiceV1, TermsOfServiceV2 } from './policyDocuments';

const EDITIONS: Record<string, ReactNode> = {
  'Ver 3.0': <TermsOfService />,
  'Ver 2.0': <TermsOfServiceV2 />,
  'Ver 1.0': <TermsOfServiceV1 />,
};

const TERMS_VERSION_LIST = Object.keys(EDITIONS);

export default function TermsOfServiceScreen() {
  return (
    <EditionFrame title="이용약관" editions={TERMS_VERSION_LIST} currentEdition="Ver 3.0">
      {(edition) => <ScrollView key={edition}>{EDITIONS[edition]}</ScrollView>}
    </EditionFrame>
  );
}
