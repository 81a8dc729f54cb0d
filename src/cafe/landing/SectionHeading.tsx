/*
 * Puts a section's title, marked as a header for screen readers, in one row with optional
 * children, which follow it from the left.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Typography } from '@/ui/text/Typography';

export const SectionHeading = ({ title, children }: { title: string; children?: ReactNode }) => (
  <View style={styles.row}>
    <Typography.H18 accessibilityRole="header">{title}</Typography.H18>
    {children}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4, padding: 20, paddingTop: 24, paddingBottom: 8 },
});
