import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

type Props = {
  /** False stretches the content to the frame's height, for a hosted page that scrolls by itself. */
  isScrollable?: boolean;
  isShowBorderTop?: boolean;
  onPressButton?: () => void;
  children: ReactNode;
};

/** An agreement's text above the button that accepts it. */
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
