import type { GestureResponderEvent, ViewInstance, ViewProps } from 'react-native';

import { createStrayTapDetector } from './strayTaps';

/** A touch that moves farther than this is a scroll gesture and no tap. In points. */
const MAX_TAP_MOVEMENT = 10;

const strayTaps = createStrayTapDetector();
let touchStart = { x: 0, y: 0 };

const GUARD: ViewProps = {
  // React Native asks the outermost view first who handles a touch. If this returns true, no button gets the touch.
  onStartShouldSetResponderCapture({ target, nativeEvent }: GestureResponderEvent) {
    const { pageX: x, pageY: y, timestamp: time, touches } = nativeEvent;
    if (touches.length > 1) return false;
    touchStart = { x, y };
    const element = target as ViewInstance;
    // The touched element can be a text or an icon directly inside a button. Its parent then is the button.
    return strayTaps.detectStrayTap({ x, y, time, target: element }, element.parentElement ?? element);
  },
  // A touch that scrolls is no tap. Android cancels such a touch, but iOS reports only that the touch moves.
  onTouchMove({ nativeEvent: { pageX, pageY } }) {
    const distance = Math.hypot(pageX - touchStart.x, pageY - touchStart.y);
    if (distance > MAX_TAP_MOVEMENT) strayTaps.forgetPreviousTap();
  },
  onTouchCancel: strayTaps.forgetPreviousTap,
};

/** Returns the props for the outermost view of the app. They make the app ignore stray taps: see `strayTaps.ts`. */
export const useStrayTapGuard = (): ViewProps => GUARD;
