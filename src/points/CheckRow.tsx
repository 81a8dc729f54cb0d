import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { EventButton } from '@/ui/buttons/EventButton';

type Props = { isChecked: boolean; onChange: (isChecked: boolean) => void; children: ReactNode };

/** A checkbox with its label. `children` draws both the tick and the text. */
export const CheckRow = ({ isChecked, onChange, children }: Props) => (
  <EventButton
    accessibilityRole="checkbox"
    aria-checked={isChecked}
    style={styles.row}
    onPress={() => onChange(!isChecked)}
  >
    {children}
  </EventButton>
);

const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
});
