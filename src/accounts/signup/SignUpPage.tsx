/*
 * Puts a page's content into the shared account template, scrollable and with a top border, and
 * supplies the padding that it tells the template to leave out.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AuthPageTemplate } from '../form/AuthPageTemplate';

/** The layout of both sign-up pages. */
export const SignUpPage = ({ children }: { children: ReactNode }) => (
  <AuthPageTemplate isScrollEnabled isDisablePadding isShowBorderTop>
    <View style={styles.form}>{children}</View>
  </AuthPageTemplate>
);

const styles = StyleSheet.create({ form: { paddingVertical: 30, paddingHorizontal: 20 } });
