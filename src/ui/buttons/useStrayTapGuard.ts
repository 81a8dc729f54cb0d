import type { GestureResponderEvent, ViewProps } from 'react-native';

import { watchDoubleTaps } from './strayTaps';

const taps = watchDoubleTaps();

const placeOf = ({ nativeEvent: { pageX: x, pageY: y } }: GestureResponderEvent) => ({ x, y });

/** The view around the whole app asks before all others who takes a touch, even one in a modal. */
const GUARD: ViewProps = {
  onStartShouldSetResponderCapture(event: GestureResponderEvent) {
    const { target, nativeEvent } = event;
    if (nativeEvent.touches.length > 1) return false;
    // The finger is on the text or the icon of a button, or on the button.
    const control = target.parentElement ?? target;
    return taps.isStray({ ...placeOf(event), time: nativeEvent.timestamp, target }, control);
  },
  // Android cancels the touch of a finger that scrolls, iOS goes on telling where it is.
  onTouchMove: (event) => taps.follow(placeOf(event)),
  onTouchCancel: taps.forget,
};

/** The props for the outermost view. With them, a second tap on the same spot never hits what the first has opened. */
export const useStrayTapGuard = (): ViewProps => GUARD;
