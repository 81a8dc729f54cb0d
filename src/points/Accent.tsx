import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';

import { Colors, FontFamily } from '@/core/theme';
import { makeTranslationSafe } from '@/ui/text/makeTranslationSafe';

/** Shows words in bold and in the accent colour. They have the same size as the text around them. */
export const Accent = ({ children }: { children: ReactNode }) => (
  <Text allowFontScaling={false} style={styles.accent}>
    {makeTranslationSafe(children)}
  </Text>
);

const styles = StyleSheet.create({
  accent: { color: Colors.primary.red_kavrin, fontFamily: FontFamily.bold },
});
