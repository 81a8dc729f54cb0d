import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Typography } from '@/ui/text/Typography';

import { LOCATION_POLICY_V1 } from './locationPolicyV1';
import { TOS_V1 } from './termsOfServiceV1';
import { TOS_V2 } from './termsOfServiceV2';
import { TOS_V3 } from './termsOfServiceV3';
import { THIRD_PARTY_CONSENT } from './thirdPartyConsent';

const LegalText = ({ children, isDeep }: { children: ReactNode; isDeep?: boolean }) => (
  <View style={[styles.inset, isDeep && styles.deep]}>
    <Typography.P12 style={styles.text}>{children}</Typography.P12>
  </View>
);

export const TermsOfService = () => <LegalText>{TOS_V3}</LegalText>;
export const TermsOfServiceV2 = () => <LegalText>{TOS_V2}</LegalText>;

const V1_PARAGRAPHS = TOS_V1.split('\n\n').flatMap((block) => {
  const [heading, ...body] = block.split('\n');
  return body.length > 0 ? [heading, `${body.join('\n')}\n`] : [heading];
});

export const TermsOfServiceV1 = () => (
  <View style={styles.inset}>
    {V1_PARAGRAPHS.map((paragraph, index) => (
      <Typography.P12
        key={index}
        style={[styles.text, isWeb && paragraph?.endsWith('\n') && styles.blankLine]}
      >
        {paragraph}
      </Typography.P12>
    ))}
  </View>
);

export const LocationPolicy = () => <LegalText isDeep>{LOCATION_POLICY_V1}</LegalText>;

export const ThirdPartyPolicy = () => (
  <LegalText isDeep>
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

const styles = StyleSheet.create({
  inset: { padding: 30 },
  deep: { paddingBottom: 90 },
  // Browsers break Korean only between words, which would tear holes into justified lines.
  text: { textAlign: 'justify', ...(isWeb && { wordBreak: 'normal' }) },
  // A browser makes no line of a break at the end of a text.
  blankLine: { marginBottom: 18 },
});
