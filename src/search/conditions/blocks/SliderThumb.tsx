import { useRef, useState } from 'react';
import {
  Platform,
  StyleSheet,
  View,
  type GestureResponderEvent,
  type KeyDownEvent,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { HitSlopArea, hitSlopParentStyle } from '@/ui/buttons/HitSlopArea';

export const THUMB_SIZE = 24;

/** By how many stops a key moves the thumb. */
const STOP_COUNTS_BY_KEY: Record<string, number | undefined> = {
  ArrowLeft: -1,
  ArrowDown: -1,
  ArrowRight: 1,
  ArrowUp: 1,
  Home: -Infinity,
  End: Infinity,
};
/** The actions that a screen reader offers for the thumb. Each moves the thumb by one stop. */
const ACCESSIBILITY_ACTIONS = [{ name: 'increment' }, { name: 'decrement' }];

// The thumb also reacts to touches beside it, except on the side of the other thumb.
const TOUCH_MARGINS = [
  { top: 10, bottom: 10, left: 20 },
  { top: 10, bottom: 10, right: 20 },
] as const;

type Props = {
  /** 0 for the left thumb, which sets the minimum, and 1 for the right thumb. */
  side: 0 | 1;
  /** The distance from the left end of the track to the centre of the thumb. */
  offset: number;
  label: string;
  valueText: string;
  /** The position of the thumb, as an index in the slider's list of stops. */
  stopIndex: number;
  lastStopIndex: number;
  style?: StyleProp<ViewStyle>;
  pressedStyle?: StyleProp<ViewStyle>;
  onGrab: () => void;
  /** `distance` is how far the finger has moved to the right since it touched the thumb. */
  onDrag: (distance: number) => void;
  onRelease: () => void;
  /** Called when the user moves the thumb with a key or a screen reader. */
  onStep: (stopCount: number) => void;
};

/** One of the two thumbs of a `FilterRangeSlider`. */
export function SliderThumb({
  side,
  offset,
  label,
  valueText,
  stopIndex,
  lastStopIndex,
  style,
  pressedStyle,
  onGrab,
  onDrag,
  onRelease,
  onStep,
}: Props) {
  const touchStartX = useRef(0);
  const [isPressed, setIsPressed] = useState(false);

  /** Called when a finger touches the thumb. */
  function startDrag({ nativeEvent }: GestureResponderEvent): boolean {
    touchStartX.current = nativeEvent.pageX;
    setIsPressed(true);
    onGrab();
    // On Android, `true` keeps scroll views and pagers from reacting to the drag.
    return true;
  }

  function endDrag(): void {
    setIsPressed(false);
    onRelease();
  }

  function moveThumbByKey(event: KeyDownEvent): void {
    const stopCount = STOP_COUNTS_BY_KEY[event.nativeEvent.key];
    if (!stopCount) return;
    event.preventDefault();
    onStep(stopCount);
  }

  return (
    <View
      accessible
      role="slider"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={lastStopIndex}
      aria-valuenow={stopIndex}
      aria-valuetext={valueText}
      accessibilityActions={ACCESSIBILITY_ACTIONS}
      onAccessibilityAction={({ nativeEvent }) => onStep(nativeEvent.actionName === 'increment' ? 1 : -1)}
      {...(isWeb && { tabIndex: 0, onKeyDown: moveThumbByKey })}
      hitSlop={TOUCH_MARGINS[side]}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={startDrag}
      onResponderMove={({ nativeEvent }) => onDrag(nativeEvent.pageX - touchStartX.current)}
      onResponderRelease={endDrag}
      onResponderTerminate={endDrag}
      style={[
        styles.thumb,
        style,
        isPressed && [styles.pressed, pressedStyle],
        isWeb && browserStyle,
        { left: offset },
      ]}
    >
      {isWeb && <HitSlopArea hitSlop={TOUCH_MARGINS[side]} />}
    </View>
  );
}

/** In a browser, a drag of the thumb would otherwise also scroll the page or select its text. */
const browserStyle = {
  ...hitSlopParentStyle,
  touchAction: 'none',
  userSelect: 'none',
  cursor: 'pointer',
} as ViewStyle;

const styles = StyleSheet.create({
  thumb: {
    position: 'absolute',
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    borderRadius: THUMB_SIZE / 2,
    borderWidth: 1,
    borderColor: Colors.base.grey300,
    backgroundColor: Colors.base.white,
    ...Platform.select({ android: { elevation: 3 }, default: { boxShadow: '0 1px 4px rgba(0, 0, 0, 0.2)' } }),
  },
  pressed: { borderColor: Colors.primary.red_kavrin },
});
