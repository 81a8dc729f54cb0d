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
  /** `name` tells analytics which button it was: "one", "left" or "right". */
  onAnswer: (button: InAppMessageButton, name: string) => void;
  onDismiss: () => void;
};

export function InAppMessageSheet({ message, onAnswer, onDismiss }: Props) {
  const [progress] = useState(() => new Animated.Value(0));
  const { title, banner } = message;
  const maxLines = useMaxLines(1);
  const systemBar = use(SafeAreaInsetsContext)?.bottom ?? 0;
  const buttons = getButtons(message);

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
              <EventButton key={name} style={styles.button} onPress={() => onAnswer(button, name)}>
                <Typography.L14 isBold numberOfLines={maxLines} style={styles.label}>
                  {button.text}
                </Typography.L14>
              </EventButton>
            ))}
          </View>
        )}
      </Animated.View>
      {/* Shown below the sheet, but after it for screen readers: the message comes first. */}
      <Pressable role="button" aria-label="닫기" tabIndex={-1} style={styles.dim} onPress={onDismiss} />
    </Animated.View>
  );
}

/** The first two buttons by their order, as far as they have a text. */
function getButtons({ button }: InAppMessage): { name: string; button: InAppMessageButton }[] {
  const firstTwo = [...button].sort((a, b) => a.period - b.period).slice(0, 2);
  const shown = firstTwo.filter(({ text }) => text);
  if (shown.length < 2) return shown.map((only) => ({ name: 'one', button: only }));
  return shown.map((each, position) => ({ name: position ? 'right' : 'left', button: each }));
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
  // On a low window the picture gives way, so that the buttons and a strip to close by stay in reach.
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
