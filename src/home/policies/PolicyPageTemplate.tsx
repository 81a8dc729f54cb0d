import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

type Props = {
  /** Set this to false for a web page that scrolls by itself. The page then fills the space above the button. */
  isScrollable?: boolean;
  isShowBorderTop?: boolean;
  onPressButton?: () => void;
  children: ReactNode;
};

/** The text of a policy, and below it a button with which the user agrees to the policy. */
export function PolicyPageTemplate({
  isScrollable = true,
  isShowBorderTop = false,
  onPressButton,
  children,
}: Props) {
  return (
    <View style={styles.fill}>
      <ScrollView
        style={[styles.page, isShowBorderTop && styles.borderTop]}
        contentContainerStyle={!isScrollable && styles.fill}
      >
        {children}
      </ScrollView>
      <EventButton style={styles.button} onPress={onPressButton}>
        <Typography.H20 color={Colors.base.white}>{' 동의 '}</Typography.H20>
      </EventButton>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  page: { flex: 1, backgroundColor: Colors.base.white },
  borderTop: { borderTopWidth: 1, borderTopColor: Colors.base.grey300 },
  button: {
    height: 58,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.primary.red_kavrin,
  },
});
