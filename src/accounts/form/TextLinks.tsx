import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

type LinkProps = {
  text: string;
  color: string;
  size?: 'L12' | 'L14';
  isUnderline?: boolean;
  events?: EventDescriptor[];
  onPress: () => void;
};

/** A button that looks like a link. Forms show it below their main button. */
export function TextLink({ text, color, size = 'L14', isUnderline, events, onPress }: LinkProps) {
  const Label = Typography[size];
  return (
    <EventButton events={events} hitSlop={hitSlop10} onPress={onPress} style={styles.link}>
      <Label color={color} isUnderline={isUnderline}>
        {text}
      </Label>
    </EventButton>
  );
}

type PairProps = { barColor: string; gap: number; children: [ReactNode, ReactNode] };

/** Two links side by side, with a vertical bar between them. */
export function TextLinkPair({ barColor, gap, children: [left, right] }: PairProps) {
  const isNarrow = useIsNarrow();
  return (
    <View style={[styles.pair, { gap }]}>
      {left}
      {/* No bar on a narrow screen, because the second link may be below the first. */}
      {!isNarrow && <View style={[styles.bar, { backgroundColor: barColor }]} />}
      {right}
    </View>
  );
}

const styles = StyleSheet.create({
  link: { alignSelf: 'center' },
  pair: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center' },
  bar: { width: 1, height: 10 },
});
