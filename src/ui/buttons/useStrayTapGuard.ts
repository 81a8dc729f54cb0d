import type { GestureResponderEvent, ViewInstance, ViewProps } from 'react-native';

import { createStrayTapDetector } from './strayTaps';

/** How far a finger may slip during a tap, in points. */
const SLIP = 10;

const taps = createStrayTapDetector();
let start = { x: 0, y: 0 };

/** The view around the whole app asks before all others who takes a touch, even one in a modal. */
const GUARD: ViewProps = {
  onStartShouldSetResponderCapture({ target, nativeEvent }: GestureResponderEvent) {
    const { pageX: x, pageY: y, timestamp: time, touches } = nativeEvent;
    if (touches.length > 1) return false;
    start = { x, y };
    // The finger is on the text or the icon of a button, or on the button.
    const place = target as ViewInstance;
    return taps.isStray({ x, y, time, target: place }, place.parentElement ?? place);
  },
  // Android cancels the touch of a finger that scrolls. iOS goes on telling where it is.
  onTouchMove({ nativeEvent: { pageX, pageY } }) {
    if (Math.hypot(pageX - start.x, pageY - start.y) > SLIP) taps.forget();
  },
  onTouchCancel: taps.forget,
};

/** The props for the outermost view. With them, a second tap on the same spot never hits what the first has opened. */
export const useStrayTapGuard = (): ViewProps => GUARD;
