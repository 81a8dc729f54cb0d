import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { Colors } from '@/core/theme';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { autoWidth, useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

export const SectionTitle = ({ children }: { children: string }) => (
  <Typography.H18 role="heading">{children}</Typography.H18>
);

export const Divider = () => <SectionDivider height={1} fillColor={Colors.base.grey200} />;

/** The section with the result of a calculation. It is below the button that starts the calculation. */
export const ResultSection = ({ children }: { children: ReactNode }) => (
  <View style={styles.section}>
    <SectionTitle>견적 계산 결과</SectionTitle>
    <View>{children}</View>
  </View>
);

export const ResultBox = ({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) => (
  <View style={[styles.box, style]}>{children}</View>
);

/** Notes in small print. A line that is false is left out, so that the caller can write `isImported && '…'`. */
export const Notes = ({ lines }: { lines: readonly (string | false)[] }) => (
  <View style={styles.notes}>
    {lines.map(
      (line) =>
        line && (
          <Typography.P11 key={line} color={Colors.base.grey600}>
            {line}
          </Typography.P11>
        ),
    )}
  </View>
);

type AmountRowProps = {
  label: string;
  note?: string;
  /** An amount as a text, or a component such as a link. */
  value: ReactNode;
  isBold?: boolean;
  isRed?: boolean;
};

/** A label at the left, and an amount at the right. */
export function AmountRow({ label, note, value, isBold, isRed }: AmountRowProps) {
  const Value = isBold ? Typography.H16 : Typography.L13;
  const isNarrow = useIsNarrow();
  return (
    <View style={[styles.row, isNarrow && wrapped]}>
      <View style={[styles.label, isNarrow && autoWidth]}>
        <Typography.L13 color={isBold ? Colors.base.black : Colors.base.grey700}>{label}</Typography.L13>
        {!!note && <Typography.L10 color={Colors.base.grey600}>{note}</Typography.L10>}
      </View>
      {typeof value === 'string' ? (
        <Value color={isRed ? Colors.primary.red_kavrin : Colors.base.black}>{value}</Value>
      ) : (
        value
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { marginTop: 30, gap: 24 },
  box: { padding: 16, gap: 14, borderWidth: 1, borderColor: Colors.base.grey250, borderRadius: 4 },
  notes: { gap: 2 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 8 },
  label: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 4 },
});
