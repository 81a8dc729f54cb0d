import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View, type EasingFunction } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

/** The point where the open door hits the next car, measured from the top left corner of the car's picture. */
const DOOR_HIT_POINT = { x: 5, y: 73 };
const BUBBLE_WIDTH = 120;

const easeIn = Easing.in(Easing.ease);

/** Returns a value that is animated from 0 to 1 once, when the component appears. */
function useEntranceProgress(duration: number, easing?: EasingFunction): Animated.Value {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const entrance = Animated.timing(progress, { toValue: 1, duration, easing, useNativeDriver: !isWeb });
    entrance.start();
    return () => entrance.stop();
  }, [progress, duration, easing]);
  return progress;
}

/** Two circles at the point where the door hits the next car. The outer circle grows once. */
export function PulseCircles({ color }: { color: string }) {
  const scale = useEntranceProgress(600).interpolate({ inputRange: [0, 1], outputRange: [0.7, 1] });
  return (
    <>
      <Animated.View style={[styles.outerCircle, { backgroundColor: color, transform: [{ scale }] }]} />
      <View style={[styles.innerCircle, { backgroundColor: color }]} />
    </>
  );
}

/** A short text above the car. It moves up while it appears. */
export function SpeechBubble({
  fontColor,
  speechBubbleTitle,
}: {
  fontColor: string;
  speechBubbleTitle: string;
}) {
  const translateY = useEntranceProgress(500, easeIn).interpolate({
    inputRange: [0.4, 1],
    outputRange: [11, 0],
  });
  const opacity = useEntranceProgress(300, easeIn);
  return (
    <View style={styles.bubble}>
      <Animated.View style={[styles.pill, { borderColor: fontColor, transform: [{ translateY }] }]}>
        <Typography.L12 isBold color={fontColor}>
          {speechBubbleTitle}
        </Typography.L12>
      </Animated.View>
      <Animated.View style={[styles.stick, { backgroundColor: fontColor, opacity }]} />
    </View>
  );
}

/** The car's door, seen from above. It opens once, when it appears. */
export function DoorSwing() {
  const progress = useEntranceProgress(200, easeIn);
  // Rotate first, then move. In the other order, the door's hinge would leave the car.
  const transform = [
    { rotate: progress.interpolate({ inputRange: [0, 1], outputRange: ['-56deg', '0deg'] }) },
    { translateX: progress.interpolate({ inputRange: [0, 1], outputRange: [-2, 0] }) },
    { translateY: progress.interpolate({ inputRange: [0, 1], outputRange: [11, 0] }) },
  ];
  return (
    <Animated.Image
      source={require('@/Assets/Images/Car/sedan_door.png')}
      style={[styles.door, { transform }]}
      alt=""
    />
  );
}

/** The style of a circle whose centre is the point where the door hits the next car. */
const createDoorHitCircleStyle = (size: number) =>
  ({
    position: 'absolute',
    left: DOOR_HIT_POINT.x - size / 2,
    top: DOOR_HIT_POINT.y - size / 2,
    width: size,
    height: size,
    borderRadius: size / 2,
    opacity: 0.5,
  }) as const;

const styles = StyleSheet.create({
  outerCircle: createDoorHitCircleStyle(46),
  innerCircle: createDoorHitCircleStyle(20),
  door: { position: 'absolute', left: -1, top: 39, width: 28, height: 32 },
  bubble: {
    position: 'absolute',
    left: DOOR_HIT_POINT.x - BUBBLE_WIDTH / 2,
    top: 13,
    width: BUBBLE_WIDTH,
    alignItems: 'center',
  },
  pill: {
    zIndex: 1,
    height: 30,
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderWidth: 2,
    borderRadius: 20,
    backgroundColor: Colors.base.white,
  },
  stick: { width: 2, height: 20 },
});
