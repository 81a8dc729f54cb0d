import { onlineManager } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { Animated, Platform, StatusBar, StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { device } from '@/platform/device';
import { Typography } from '@/ui/text/Typography';

import { announceToVoiceOver } from './announceToVoiceOver';
import { OverlayLayer } from './OverlayLayer';

const OFFLINE_TEXT = '네트워크 연결을 확인해주세요';
const ONLINE_TEXT = '네트워크가 다시 연결되었습니다';
const GREY = 'rgba(102, 102, 102, 0.9)';
const GREEN = '#80EA7A';
const HIDDEN = { text: OFFLINE_TEXT, isShown: false };

/** True if the banner needs less height than usual: on Android, and on iPhones without a notch. */
const isCompact = Platform.OS === 'android' || (Platform.OS === 'ios' && !device.hasNotch);
/** Android draws the app behind the status bar. The banner's text has to be below that bar. */
const STATUS_BAR_HEIGHT = Platform.OS === 'android' ? (StatusBar.currentHeight ?? 0) : 0;
const LINE_HEIGHT = 21;
/** A compact banner is only as high as its text, because it must not cover the back button below. */
const HEIGHT = isCompact ? Math.max(45, STATUS_BAR_HEIGHT + LINE_HEIGHT) : 65;

/** A banner at the top of every screen while the device is offline. It turns green when the device is online again. */
export function OfflineBanner() {
  const [{ text, isShown }, setContent] = useState(HIDDEN);
  const [offset] = useState(() => new Animated.Value(-HEIGHT));
  /** 0 for grey, 1 for green. */
  const [colorProgress] = useState(() => new Animated.Value(0));

  useEffect(() => {
    let hideTimer: ReturnType<typeof setTimeout> | undefined;
    const animateColor = (toValue: 0 | 1) =>
      Animated.timing(colorProgress, { toValue, duration: 500, useNativeDriver: false }).start();

    function showText(message: string) {
      setContent({ text: message, isShown: true });
      announceToVoiceOver(message);
    }

    function showOffline() {
      showText(OFFLINE_TEXT);
      animateColor(0);
      Animated.spring(offset, { toValue: 0, tension: 30, useNativeDriver: false }).start();
    }

    function showOnline() {
      showText(ONLINE_TEXT);
      animateColor(1);
      hideTimer = setTimeout(slideBannerOut, 2000);
    }

    /** Moves the banner out of the screen, and then resets its text and colour. */
    function slideBannerOut() {
      Animated.spring(offset, { toValue: -HEIGHT, useNativeDriver: false }).start(({ finished }) => {
        // If the device goes offline again during this animation, `showOffline` interrupts it, and the banner stays.
        if (!finished) return;
        setContent(HIDDEN);
        animateColor(0);
      });
    }

    if (!onlineManager.isOnline()) showOffline();
    const unsubscribe = onlineManager.subscribe((isOnline) => {
      clearTimeout(hideTimer);
      if (isOnline) showOnline();
      else showOffline();
    });
    return () => {
      clearTimeout(hideTimer);
      unsubscribe();
    };
  }, [colorProgress, offset]);

  const backgroundColor = colorProgress.interpolate({ inputRange: [0, 1], outputRange: [GREY, GREEN] });
  return (
    <OverlayLayer layer="offlineBanner">
      <Animated.View
        role="status"
        aria-live="polite"
        style={[styles.strip, { backgroundColor, transform: [{ translateY: offset }] }]}
      >
        <Typography.L10 color={Colors.base.white} aria-hidden={!isShown}>
          {text}
        </Typography.L10>
      </Animated.View>
    </OverlayLayer>
  );
}

const styles = StyleSheet.create({
  strip: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: HEIGHT,
    alignItems: 'center',
    justifyContent: isCompact ? 'center' : 'flex-end',
    paddingTop: STATUS_BAR_HEIGHT,
    paddingBottom: isCompact ? 0 : 10,
    pointerEvents: 'none',
  },
});
