import { onlineManager } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { Animated, Platform, StatusBar, StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { device } from '@/platform/device';
import { Typography } from '@/ui/text/Typography';

import { announce } from './announce';
import { OverlayLayer } from './OverlayLayer';

const OFFLINE_TEXT = '네트워크 연결을 확인해주세요';
const ONLINE_TEXT = '네트워크가 다시 연결되었습니다';
const GREY = 'rgba(102, 102, 102, 0.9)';
const GREEN = '#80EA7A';
const HIDDEN = { text: OFFLINE_TEXT, isShown: false };

const isLow = Platform.OS === 'android' || (Platform.OS === 'ios' && !device.hasNotch);
/** Android draws the app under its status bar too, where the clock and the camera would hide the text. */
const COVERED = Platform.OS === 'android' ? (StatusBar.currentHeight ?? 0) : 0;
const LINE = 21;
/** As low as the text allows: the way back lies right below. */
const HEIGHT = isLow ? Math.max(45, COVERED + LINE) : 65;

/** Slides over the top of every screen while there is no network, and turns green when it is back. */
export function OfflineBanner() {
  const [{ text, isShown }, setNotice] = useState(HIDDEN);
  const [offset] = useState(() => new Animated.Value(-HEIGHT));
  const [green] = useState(() => new Animated.Value(0));

  useEffect(() => {
    let hide: ReturnType<typeof setTimeout> | undefined;
    const paint = (toValue: 0 | 1) =>
      Animated.timing(green, { toValue, duration: 500, useNativeDriver: false }).start();

    function show(message: string) {
      setNotice({ text: message, isShown: true });
      announce(message);
    }

    function showOffline() {
      show(OFFLINE_TEXT);
      paint(0);
      Animated.spring(offset, { toValue: 0, tension: 30, useNativeDriver: false }).start();
    }

    function showOnline() {
      show(ONLINE_TEXT);
      paint(1);
      hide = setTimeout(() => {
        Animated.spring(offset, { toValue: -HEIGHT, useNativeDriver: false }).start(({ finished }) => {
          if (!finished) return;
          setNotice(HIDDEN);
          paint(0);
        });
      }, 2000);
    }

    if (!onlineManager.isOnline()) showOffline();
    const unsubscribe = onlineManager.subscribe((isOnline) => {
      clearTimeout(hide);
      if (isOnline) showOnline();
      else showOffline();
    });
    return () => {
      clearTimeout(hide);
      unsubscribe();
    };
  }, [green, offset]);

  const backgroundColor = green.interpolate({ inputRange: [0, 1], outputRange: [GREY, GREEN] });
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
    justifyContent: isLow ? 'center' : 'flex-end',
    paddingTop: COVERED,
    paddingBottom: isLow ? 0 : 10,
    pointerEvents: 'none',
  },
});
