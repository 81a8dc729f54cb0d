import { use, useEffect, useState } from 'react';
import { Animated, Easing, Pressable, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { useMaxLines } from '@/ui/layout/useIsNarrow';
import { appColumn } from '@/ui/layout/useScreenSize';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import type { InAppMessage, InAppMessageButton } from './inAppMessageApi';

type Props = {
  message: InAppMessage;
  /** `name` is the button's name in analytics: "one", "left" or "right". */
  onButtonPress: (button: InAppMessageButton, name: string) => void;
  onDismiss: () => void;
};

/** Shows a message with a picture and up to two buttons. The sheet slides in from the bottom of the screen. */
export function InAppMessageSheet({ message, onButtonPress, onDismiss }: Props) {
  const [progress] = useState(() => new Animated.Value(0));
  const { title, banner } = message;
  const maxLines = useMaxLines(1);
  const systemBar = use(SafeAreaInsetsContext)?.bottom ?? 0;
  const buttons = getShownButtons(message);

  useEffect(() => {
    Animated.timing(progress, {
      toValue: 1,
      duration: 250,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: !isWeb,
    }).start();
  }, [progress]);

  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [120, 0] });
  return (
    <Animated.View style={[styles.layer, { opacity: progress }]}>
      <Animated.View
        role="dialog"
        aria-label={title || '알림'}
        style={[styles.sheet, { paddingBottom: 20 + systemBar, transform: [{ translateY }] }]}
      >
        <CachedImage source={{ uri: banner }} style={styles.banner} resizeMode="cover" />
        {title !== '' && <Typography.H20 style={styles.title}>{title}</Typography.H20>}
        {buttons.length > 0 && (
          <View style={styles.buttons}>
            {buttons.map(({ name, button }) => (
              <EventButton key={name} style={styles.button} onPress={() => onButtonPress(button, name)}>
                <Typography.L14 isBold numberOfLines={maxLines} style={styles.label}>
                  {button.text}
                </Typography.L14>
              </EventButton>
            ))}
          </View>
        )}
      </Animated.View>
      {/* The dimmed area behind the sheet. It comes after the sheet, so that screen readers read the message first. */}
      <Pressable role="button" aria-label="닫기" tabIndex={-1} style={styles.dim} onPress={onDismiss} />
    </Animated.View>
  );
}

/** Returns the one or two buttons to show, with their names in analytics. */
function getShownButtons(message: InAppMessage): { name: string; button: InAppMessageButton }[] {
  const firstTwo = [...message.button].sort((a, b) => a.period - b.period).slice(0, 2);
  // A button without a text is not shown, but still counts as one of the two.
  const [first, second] = firstTwo.filter(({ text }) => text);
  if (!first) return [];
  if (!second) return [{ name: 'one', button: first }];
  return [
    { name: 'left', button: first },
    { name: 'right', button: second },
  ];
}

const styles = StyleSheet.create({
  layer: { flex: 1, justifyContent: 'flex-end' },
  dim: { ...StyleSheet.absoluteFill, backgroundColor: '#00000050' },
  sheet: {
    ...appColumn,
    zIndex: 1,
    maxHeight: '85%',
    overflow: 'hidden',
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: Colors.base.white,
  },
  // In a low window, the picture shrinks, so that the buttons stay visible. A part of the dimmed area above the message
  // stays visible, too: a tap on it closes the message.
  banner: { width: '100%', flexShrink: 1, aspectRatio: 2.3, backgroundColor: Colors.base.grey100 },
  title: { marginTop: 20, marginHorizontal: 20, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 8, marginTop: 20, marginHorizontal: 20 },
  button: {
    flex: 1,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderRadius: 4,
    backgroundColor: Colors.base.grey200,
  },
  label: { textAlign: 'center' },
});
