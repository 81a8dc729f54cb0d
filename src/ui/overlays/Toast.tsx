import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Animated, Dimensions, Easing, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { useKeyboardShown } from '@/ui/keyboard/keyboard';
import { useWebDevice } from '@/ui/layout/useWebDevice';
import { Typography } from '@/ui/text/Typography';

import { announce } from './announce';
import { OverlayLayer } from './OverlayLayer';

const ICONS = {
  info: 'toast_info',
  check: 'toast_check',
  caution: 'toast_caution',
  point: 'toast_point',
} as const;

const SHOWN_FOR = 2000;
const FADE = 300;
const BOTTOM = isWeb ? 110 : 100;
const BOTTOM_OVER_KEYBOARD = 16;

const WIDTH_ON_DESKTOP = 620;

export type ToastIcon = keyof typeof ICONS | 'none';
type Notice = { message: string; icon: ToastIcon };
type ToastHandle = { show: (message: string, icon?: ToastIcon) => void };

let view: ToastHandle | null = null;

/** The app's one short notice. A new message takes the place of the one on screen. */
export const Toast = {
  show: (message: string, icon?: ToastIcon): void => view?.show(message, icon),
  setRef: (mounted: ToastHandle | null = null): void => {
    view = mounted;
  },
};

/** Mounted once, by the app container. */
export function ToastView() {
  const [notice, setNotice] = useState<Notice | null>(null);
  const [opening, setOpening] = useState(0);
  const [visibility] = useState(() => new Animated.Value(0));
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isKeyboardShown = useKeyboardShown();
  const { isPcWeb } = useWebDevice();

  useEffect(() => () => clearTimeout(closing.current), []);

  useImperativeHandle(
    Toast.setRef,
    () => {
      const fade = (toValue: 0 | 1) =>
        Animated.timing(visibility, {
          toValue,
          duration: FADE,
          easing: Easing.cubic,
          useNativeDriver: !isWeb,
        });

      function close(): void {
        fade(0).start(({ finished }) => {
          if (finished) setNotice(null);
        });
      }

      return {
        show: (message, icon = 'info') => {
          clearTimeout(closing.current);
          setNotice({ message, icon });
          setOpening((last) => last + 1);
          announce(message);
          fade(1).start();
          closing.current = setTimeout(close, SHOWN_FOR);
        },
      };
    },
    [visibility],
  );

  const width = isPcWeb ? WIDTH_ON_DESKTOP : Dimensions.get('screen').width - 40;
  const sinking = visibility.interpolate({ inputRange: [0, 1], outputRange: [10, 0] });
  return (
    <OverlayLayer layer="toast" openCount={opening}>
      <View style={styles.layer} pointerEvents="none">
        <View
          role="status"
          aria-live="polite"
          style={{ paddingBottom: isKeyboardShown ? BOTTOM_OVER_KEYBOARD : BOTTOM }}
        >
          {notice && (
            <Animated.View
              style={[styles.box, { width, opacity: visibility, transform: [{ translateY: sinking }] }]}
            >
              {notice.icon !== 'none' && (
                <View style={styles.icon}>
                  <Icon name={ICONS[notice.icon] ?? ICONS.info} size={20} />
                </View>
              )}
              <Typography.P14 isBold color={Colors.base.white} style={styles.message}>
                {notice.message}
              </Typography.P14>
            </Animated.View>
          )}
        </View>
      </View>
    </OverlayLayer>
  );
}

const styles = StyleSheet.create({
  // Keeps the desktop's wide box off the edges of a narrow window.
  layer: { flex: 1, justifyContent: 'flex-end', paddingHorizontal: 20 },
  box: {
    flexDirection: 'row',
    alignSelf: 'center',
    maxWidth: '100%',
    paddingVertical: 10,
    paddingHorizontal: 10,
    borderRadius: 4,
    // Bold text below it must not shine through.
    backgroundColor: '#181818ee',
  },
  icon: { top: 2, marginRight: 6 },
  message: { flex: 1 },
});
