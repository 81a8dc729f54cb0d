import type { GestureResponderEvent, HostInstance, ViewProps } from 'react-native';

import { watchDoubleTaps } from './strayTaps';

const taps = watchDoubleTaps<HostInstance>();

/** The view around the whole app asks before all others who takes a touch, even one in a modal. */
const GUARD: ViewProps = {
  onStartShouldSetResponderCapture({ target, nativeEvent }: GestureResponderEvent) {
    const { pageX: x, pageY: y, timestamp: time, touches } = nativeEvent;
    if (touches.length > 1) return false;
    // The finger is on the text or the icon of a button, or on the button.
    return taps.isStray({ x, y, time, target }, target.parentElement ?? target);
  },
  onTouchCancel: taps.forget,
};

/** The props for the outermost view. With them, a second tap on the same spot never hits what the first has opened. */
export const useStrayTapGuard = (): ViewProps => GUARD;
