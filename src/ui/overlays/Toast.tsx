import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Animated, Dimensions, Easing, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { useKeyboardShown } from '@/ui/keyboard/keyboard';
import { useWebDevice } from '@/ui/layout/useWebDevice';
import { Typography } from '@/ui/text/Typography';

import { announceToVoiceOver } from './announceToVoiceOver';
import { OverlayLayer } from './OverlayLayer';

const ICONS = {
  info: 'toast_info',
  check: 'toast_check',
  caution: 'toast_caution',
  point: 'toast_point',
} as const;

/** Milliseconds. */
const DISPLAY_TIME = 2000;
const FADE_DURATION = 300;

/** Distance from the lower edge of the screen, or from the keyboard while that is open. */
const BOTTOM = isWeb ? 110 : 100;
const BOTTOM_ABOVE_KEYBOARD = 16;

const WIDTH_ON_DESKTOP = 620;

export type ToastIcon = keyof typeof ICONS | 'none';
type ToastContent = { message: string; icon: ToastIcon };
type ToastHandle = { show: (message: string, icon?: ToastIcon) => void };

let mountedView: ToastHandle | null = null;

/** Shows a short message for two seconds. A new message replaces the one that is still shown. */
export const Toast = {
  show: (message: string, icon?: ToastIcon): void => mountedView?.show(message, icon),
  setRef: (view: ToastHandle | null = null): void => {
    mountedView = view;
  },
};

/** Renders what `Toast` shows. `AppContainer` mounts it once. */
export function ToastView() {
  const [content, setContent] = useState<ToastContent | null>(null);
  const [openCount, setOpenCount] = useState(0);
  const [opacity] = useState(() => new Animated.Value(0));
  const closeTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isKeyboardShown = useKeyboardShown();
  const { isPcWeb } = useWebDevice();

  useEffect(() => () => clearTimeout(closeTimer.current), []);

  useImperativeHandle(
    Toast.setRef,
    () => {
      /** Returns an animation that makes the message visible (1) or invisible (0). */
      const createFadeAnimation = (toValue: 0 | 1) =>
        Animated.timing(opacity, {
          toValue,
          duration: FADE_DURATION,
          easing: Easing.cubic,
          useNativeDriver: !isWeb,
        });

      /** Fades the message out, and then removes it. */
      function close(): void {
        createFadeAnimation(0).start(({ finished }) => {
          // If a new message has interrupted the animation, `finished` is false, and the new message stays.
          if (finished) setContent(null);
        });
      }

      return {
        show: (message, icon = 'info') => {
          clearTimeout(closeTimer.current);
          setContent({ message, icon });
          setOpenCount((count) => count + 1);
          announceToVoiceOver(message);
          createFadeAnimation(1).start();
          closeTimer.current = setTimeout(close, DISPLAY_TIME);
        },
      };
    },
    [opacity],
  );

  const width = isPcWeb ? WIDTH_ON_DESKTOP : Dimensions.get('screen').width - 40;
  const translateY = opacity.interpolate({ inputRange: [0, 1], outputRange: [10, 0] });
  return (
    <OverlayLayer layer="toast" openCount={openCount}>
      <View style={styles.layer} pointerEvents="none">
        <View
          role="status"
          aria-live="polite"
          style={{ paddingBottom: isKeyboardShown ? BOTTOM_ABOVE_KEYBOARD : BOTTOM }}
        >
          {content && (
            <Animated.View style={[styles.box, { width, opacity, transform: [{ translateY }] }]}>
              {content.icon !== 'none' && (
                <View style={styles.icon}>
                  <Icon name={ICONS[content.icon] ?? ICONS.info} size={20} />
                </View>
              )}
              <Typography.P14 isBold color={Colors.base.white} style={styles.message}>
                {content.message}
              </Typography.P14>
            </Animated.View>
          )}
        </View>
      </View>
    </OverlayLayer>
  );
}

const styles = StyleSheet.create({
  // The padding keeps the wide box of the desktop away from the edges of a narrow window.
  layer: { flex: 1, justifyContent: 'flex-end', paddingHorizontal: 20 },
  box: {
    flexDirection: 'row',
    alignSelf: 'center',
    maxWidth: '100%',
    paddingVertical: 10,
    paddingHorizontal: 10,
    borderRadius: 4,
    // Almost opaque: bold text behind the toast must not be visible.
    backgroundColor: '#181818ee',
  },
  icon: { top: 2, marginRight: 6 },
  message: { flex: 1 },
});
