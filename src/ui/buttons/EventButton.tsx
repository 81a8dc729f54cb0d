import type { ReactNode, Ref } from 'react';
import {
  TouchableOpacity,
  type GestureResponderEvent,
  type TouchableOpacityProps,
  type ViewInstance,
} from 'react-native';

import { sendLogEvent, type EventDescriptor } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { describeCurrentScreen } from '@/core/navigation/navigation';
import { errorReporter } from '@/platform/errorReporter';
import { Toast } from '@/ui/overlays/Toast';

import { HitSlopArea, hitSlopParentStyle } from './HitSlopArea';
import { usePreventSerialClicks } from './usePreventSerialClicks';

const SYSTEM_ERROR =
  '현재 시스템 오류가 발생해 문제를 해결 중입니다.\n앱을 재설치하거나, 잠시 후 다시 확인해주세요.';

type PressHandler = (event: GestureResponderEvent) => void;

export type EventButtonProps = Omit<TouchableOpacityProps, 'onPress'> & {
  ref?: Ref<ViewInstance>;
  children?: ReactNode;
  /** Analytics events. Each press sends them before `onPress` runs. */
  events?: EventDescriptor[];
  /** After a press, the button ignores further presses for this many milliseconds. By default, every press counts. */
  preventSerialClicksThrottle?: number;
  onPress?: PressHandler;
  /** This prop has no effect. */
  permission?: unknown;
};

/** The app's standard button. It can send analytics events, and ignore repeated presses. */
export function EventButton({
  events = [],
  preventSerialClicksThrottle = 0,
  onPress = () => undefined,
  permission: _,
  children,
  ...rest
}: EventButtonProps) {
  const { preventSerialClicksWrapper, isPreventing } = usePreventSerialClicks(preventSerialClicksThrottle);
  const hasThrottle = preventSerialClicksThrottle > 0;

  function handlePress(event: GestureResponderEvent): void {
    const isRepeatedPress = hasThrottle && isPreventing;
    if (isRepeatedPress) return;
    try {
      sendEvents(events);
      if (hasThrottle) preventSerialClicksWrapper(() => onPress(event));
      else onPress(event);
    } catch (error) {
      Toast.show(SYSTEM_ERROR, 'caution');
      reportHandlerError(error, onPress);
    }
  }

  const { hitSlop, style } = rest;
  // Browsers ignore `hitSlop`, so the button needs an invisible box that extends beyond its edges.
  const needsHitSlopArea = isWeb && !!hitSlop;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      activeOpacity={0.5}
      {...rest}
      style={needsHitSlopArea ? [hitSlopParentStyle, style] : style}
      onPress={handlePress}
    >
      {needsHitSlopArea && <HitSlopArea hitSlop={hitSlop} />}
      {children}
    </TouchableOpacity>
  );
}

function isEvent(value: unknown): value is EventDescriptor {
  const { action, payload } = (value ?? {}) as Partial<EventDescriptor>;
  return Boolean(action && payload);
}

const isEvents = (value: unknown): value is EventDescriptor[] => Array.isArray(value) && value.every(isEvent);

/** Sends analytics events to Braze or Airbridge. If one event in the list is malformed, no event is sent. */
export function sendEvents(events: unknown): void {
  if (isEvents(events)) events.forEach(sendEvent);
}

function sendEvent({ action, payload: { eventName, eventData } }: EventDescriptor): void {
  if (action === 'braze') sendLogEvent({ braze: eventName }, { braze: eventData });
  if (action === 'airBridge') sendLogEvent({ airbridge: eventName }, { airbridge: eventData });
}

/** Reports an error that `handler`, the `onPress` of a button, has thrown. The report contains the current screen. */
function reportHandlerError(error: unknown, handler: PressHandler): void {
  const screen = describeCurrentScreen();
  if (!screen) {
    errorReporter.captureException(error);
    return;
  }
  errorReporter.captureException(error, {
    level: 'fatal',
    extras: { ...screen, '4. Function': String(handler) }, // `screen` has the entries 1 to 3.
  });
}
