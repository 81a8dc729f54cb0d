import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { getLocalStorageData } from '@/core/state/storage';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import { useConditionalFade } from './useConditionalFade';
import { handleCafeTooltipShowAction } from '../editorSlice';

// In milliseconds.
const FLIP_DURATION = 200;
const TOOLTIP_DURATION = 3000;

const LABELS = { write: '글쓰기', create: '카페 만들기', to_top: '맨 위로' };

type Props = {
  iconMode?: 'write' | 'create';
  /**
   * The direction in which the content moves on the screen. "up": the user scrolls down the list, and the button
   * opens the editor. "down": the user scrolls back, and the button scrolls to the top.
   */
  direction?: 'up' | 'down';
  onPressWriteButton?: () => void;
  onPressScrollTop?: () => void;
  writesEvents?: EventDescriptor[];
  scrollEvents?: EventDescriptor[];
  onlyScrollToTop?: boolean;
};

/**
 * The round button over a list. While the user scrolls down, it opens the editor. While the user scrolls back up, it
 * shows its other side, which scrolls to the top.
 */
export function FloatingWriteButton({
  iconMode = 'write',
  direction,
  onPressWriteButton,
  onPressScrollTop,
  writesEvents,
  scrollEvents,
  onlyScrollToTop,
}: Props) {
  const dispatch = useAppDispatch();
  // The button has two sides. At 0 degrees, the front opens the editor. At 180 degrees, the back scrolls to the top.
  const [angle] = useState(() => new Animated.Value(180));

  useEffect(() => {
    const flip = Animated.timing(angle, {
      toValue: direction === 'down' ? 180 : 0,
      duration: FLIP_DURATION,
      easing: Easing.linear,
      useNativeDriver: !isWeb,
    });
    flip.start();
    return () => flip.stop();
  }, [angle, direction]);

  // Close the tooltip after three seconds, even if the screen has closed by then. Otherwise the tooltip would still be
  // open at the next visit.
  useEffect(() => {
    setTimeout(() => dispatch(handleCafeTooltipShowAction(false)), TOOLTIP_DURATION);
  }, [dispatch]);

  // `direction` is that of the content, which moves up while the user scrolls down.
  const showsWriteSide = direction === 'up' && !onlyScrollToTop;
  const showsScrollTopSide = direction === 'down';
  const interpolateAngle = (...outputRange: [string, string]) =>
    angle.interpolate({ inputRange: [0, 180], outputRange });
  return (
    <>
      {iconMode === 'create' && <CafeTooltip />}
      {showsWriteSide && (
        <WriteButtonSide
          icon={iconMode}
          rotateY={interpolateAngle('0deg', '180deg')}
          events={writesEvents}
          onPress={onPressWriteButton}
        />
      )}
      {showsScrollTopSide && (
        <WriteButtonSide
          icon="to_top"
          rotateY={interpolateAngle('180deg', '0deg')}
          events={scrollEvents}
          onPress={onPressScrollTop}
        />
      )}
    </>
  );
}

type WriteButtonSideProps = {
  icon: keyof typeof LABELS;
  rotateY: Animated.AnimatedInterpolation<string | number>;
  events?: EventDescriptor[];
  onPress?: () => void;
};

/** One of the two sides of the write button. `rotateY` turns it during the flip. */
const WriteButtonSide = ({ icon, rotateY, events, onPress }: WriteButtonSideProps) => (
  <Animated.View style={[styles.position, { transform: [{ rotateY }] }]}>
    <EventButton aria-label={LABELS[icon]} events={events} style={styles.button} onPress={onPress}>
      <Icon name={icon} color={Colors.base.white} />
    </EventButton>
  </Animated.View>
);

/** Explains the button for a new cafe. Users who have pressed that button before don't see the tooltip. */
function CafeTooltip() {
  const isShown = useAppSelector(({ community }) => community.isCafeTooltipShow);
  const opacity = useConditionalFade({ condition: isShown });
  const [wasPressed, setWasPressed] = useState(false);

  useEffect(() => {
    getLocalStorageData('isCafeCreateButtonPressed').then(setWasPressed, () => setWasPressed(false));
  }, []);

  if (wasPressed) return null;
  return (
    <Animated.View aria-hidden={!isShown} style={[styles.tooltip, { opacity }]}>
      <Typography.L12 color={Colors.base.white} style={styles.hint}>
        버튼을 눌러 카페를 만들어 보세요!
      </Typography.L12>
      <View style={styles.arrow} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  position: { position: 'absolute', right: 20, bottom: 20 },
  button: {
    width: 50,
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 25,
    backgroundColor: Colors.base.black,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.25)',
  },
  tooltip: {
    position: 'absolute',
    right: 20,
    bottom: 80,
    width: 235,
    maxWidth: '80%',
    minHeight: 34,
    paddingVertical: 6,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 2,
    backgroundColor: Colors.base.black,
    pointerEvents: 'none',
  },
  hint: { textAlign: 'center' },
  arrow: {
    position: 'absolute',
    right: 19,
    bottom: -6,
    borderTopWidth: 6,
    borderLeftWidth: 6,
    borderRightWidth: 6,
    borderTopColor: Colors.base.black,
    borderLeftColor: Colors.base.transparent,
    borderRightColor: Colors.base.transparent,
  },
});
