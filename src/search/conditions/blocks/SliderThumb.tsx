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

const STOPS_BY_KEY: Record<string, number | undefined> = {
  ArrowLeft: -1,
  ArrowDown: -1,
  ArrowRight: 1,
  ArrowUp: 1,
  Home: -Infinity,
  End: Infinity,
};
const ACTIONS = [{ name: 'increment' }, { name: 'decrement' }];

// The margin spares the side of the other thumb, which may stand close by.
const TOUCH_MARGINS = [
  { top: 10, bottom: 10, left: 20 },
  { top: 10, bottom: 10, right: 20 },
] as const;

type Props = {
  side: 0 | 1;
  /** Of its centre, from the start of the track. */
  offset: number;
  label: string;
  valueText: string;
  place: number;
  lastPlace: number;
  style?: StyleProp<ViewStyle>;
  pressedStyle?: StyleProp<ViewStyle>;
  onGrab: () => void;
  /** How far the finger is from where it came down. */
  onDrag: (distance: number) => void;
  onRelease: () => void;
  /** A key or a screen reader moves it by so many stops. */
  onStep: (by: number) => void;
};

export function SliderThumb({
  side,
  offset,
  label,
  valueText,
  place,
  lastPlace,
  style,
  pressedStyle,
  ...on
}: Props) {
  const grabbedAt = useRef(0);
  const [isPressed, setIsPressed] = useState(false);

  function grab({ nativeEvent }: GestureResponderEvent): boolean {
    grabbedAt.current = nativeEvent.pageX;
    setIsPressed(true);
    on.onGrab();
    return true; // Keeps Android's scroll views and pagers from taking the touch over.
  }

  function release(): void {
    setIsPressed(false);
    on.onRelease();
  }

  function pressKey(event: KeyDownEvent): void {
    const by = STOPS_BY_KEY[event.nativeEvent.key];
    if (!by) return;
    event.preventDefault();
    on.onStep(by);
  }

  return (
    <View
      accessible
      role="slider"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={lastPlace}
      aria-valuenow={place}
      aria-valuetext={valueText}
      accessibilityActions={ACTIONS}
      onAccessibilityAction={({ nativeEvent }) => on.onStep(nativeEvent.actionName === 'increment' ? 1 : -1)}
      {...(isWeb && { tabIndex: 0, onKeyDown: pressKey })}
      hitSlop={TOUCH_MARGINS[side]}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={grab}
      onResponderMove={({ nativeEvent }) => on.onDrag(nativeEvent.pageX - grabbedAt.current)}
      onResponderRelease={release}
      onResponderTerminate={release}
      style={[
        styles.thumb,
        style,
        isPressed && [styles.pressed, pressedStyle],
        isWeb && inBrowsers,
        { left: offset },
      ]}
    >
      {isWeb && <HitSlopArea hitSlop={TOUCH_MARGINS[side]} />}
    </View>
  );
}

/** A drag must neither scroll the page nor select its text. */
const inBrowsers = {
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
