import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Typography } from '@/ui/text/Typography';

import { LOCATION_POLICY_V1 } from './locationPolicyV1';
import { TOS_V1 } from './termsOfServiceV1';
import { TOS_V2 } from './termsOfServiceV2';
import { TOS_V3 } from './termsOfServiceV3';
import { THIRD_PARTY_CONSENT } from './thirdPartyConsent';

const LegalText = ({ children, hasSpaceBelow }: { children: ReactNode; hasSpaceBelow?: boolean }) => (
  <View style={[styles.inset, hasSpaceBelow && styles.spaceBelow]}>
    <Typography.P12 style={styles.text}>{children}</Typography.P12>
  </View>
);

export const TermsOfService = () => <LegalText>{TOS_V3}</LegalText>;
export const TermsOfServiceV2 = () => <LegalText>{TOS_V2}</LegalText>;

/**
 * Two paragraphs for each article: the heading and the text. The text ends with a line break, which leaves an empty
 * line before the next heading.
 */
const V1_PARAGRAPHS = TOS_V1.split('\n\n').flatMap((block) => {
  const [heading, ...body] = block.split('\n');
  return body.length > 0 ? [heading, `${body.join('\n')}\n`] : [heading];
});

export const TermsOfServiceV1 = () => (
  <View style={styles.inset}>
    {V1_PARAGRAPHS.map((paragraph, index) => {
      // Browsers ignore a line break at the end of a text. So a margin replaces the blank line.
      const hasLostBlankLine = isWeb && paragraph?.endsWith('\n');
      return (
        <Typography.P12 key={index} style={[styles.text, hasLostBlankLine && styles.blankLine]}>
          {paragraph}
        </Typography.P12>
      );
    })}
  </View>
);

export const LocationPolicy = () => <LegalText hasSpaceBelow>{LOCATION_POLICY_V1}</LegalText>;

/** The text with which a user agrees that dealers get personal data. Parts between double asterisks are underlined. */
export const ThirdPartyPolicy = () => (
  <LegalText hasSpaceBelow>
    {THIRD_PARTY_CONSENT.split('**').map((part, index) => {
      const isBetweenAsterisks = index % 2 === 1;
      if (!isBetweenAsterisks) return part;
      return (
        <Typography.H14 key={part} isUnderline>
          {part}
        </Typography.H14>
      );
    })}
  </LegalText>
);

const styles = StyleSheet.create({
  inset: { padding: 30 },
  spaceBelow: { paddingBottom: 90 },
  // Usually, the app tells browsers not to break Korean words. In justified text, that would leave wide gaps.
  text: { textAlign: 'justify', ...(isWeb && { wordBreak: 'normal' }) },
  blankLine: { marginBottom: 18 },
});
