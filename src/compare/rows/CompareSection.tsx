import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { SectionDivider as SectionGap } from '@/ui/layout/SectionDivider';
import { Typography } from '@/ui/text/Typography';

type Props = { title: string; information?: string; isDividerDisabled?: boolean; children: ReactNode };

/** A section of the comparison: a title, the rows, and a note below them. */
export function CompareSection({ title, information, isDividerDisabled = false, children }: Props) {
  return (
    <>
      {!isDividerDisabled && <SectionGap />}
      <View role="region" aria-label={title} style={styles.section}>
        <Typography.P16 isBold accessibilityRole="header" style={styles.title}>
          {title}
        </Typography.P16>
        {children}
        {!!information && (
          <Typography.P10 color={Colors.base.grey400} style={styles.information}>
            {information}
          </Typography.P10>
        )}
      </View>
    </>
  );
}

/** The grey box around the row that shows the total of a section. */
export const TotalBox = ({ children }: { children: ReactNode }) => (
  <View style={styles.total}>{children}</View>
);

/** Explains why a section shows no difference: both cars are grades of the same model. */
export const SameModelNote = ({ text }: { text: string }) => (
  <View style={styles.note}>
    <Typography.L12 color={Colors.base.grey800} style={styles.centred}>
      {text}
    </Typography.L12>
  </View>
);

const styles = StyleSheet.create({
  section: { paddingVertical: 30, paddingHorizontal: 20 },
  title: { marginBottom: 16, textAlign: 'center' },
  centred: { textAlign: 'center' },
  information: { marginTop: 8 },
  total: { minHeight: 60, justifyContent: 'center', borderRadius: 2, backgroundColor: Colors.base.grey100 },
  note: {
    marginBottom: 16,
    paddingVertical: 5,
    alignItems: 'center',
    borderRadius: 4,
    backgroundColor: Colors.base.grey300,
  },
});
