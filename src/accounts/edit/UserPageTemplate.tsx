import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AuthPageTemplate } from '../form/AuthPageTemplate';

type Props = { isDisablePadding?: boolean; isShowBorderTop?: boolean; children: ReactNode };

/** The layout of the screens on which members edit their account. */
export function UserPageTemplate({ isDisablePadding = false, isShowBorderTop = false, children }: Props) {
  // Turn off the padding of `AuthPageTemplate`, because `styles.inset` replaces it.
  return (
    <AuthPageTemplate isScrollEnabled isDisablePadding isShowBorderTop={isShowBorderTop}>
      <View style={[styles.content, !isDisablePadding && styles.inset]}>{children}</View>
    </AuthPageTemplate>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  inset: { paddingVertical: 30, paddingHorizontal: 20 },
});
