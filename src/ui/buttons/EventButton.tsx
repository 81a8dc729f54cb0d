import type { ReactNode, Ref } from 'react';
import {
  TouchableOpacity,
  type GestureResponderEvent,
  type TouchableOpacityProps,
  type ViewInstance,
} from 'react-native';

import { sendLogEvent, type EventDescriptor } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { describeLastScreen } from '@/core/navigation/navigation';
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
  /** Sent on each accepted press, before the handler runs. */
  events?: EventDescriptor[];
  /** For how many milliseconds further presses are ignored. Without it every press counts. */
  preventSerialClicksThrottle?: number;
  onPress?: PressHandler;
  /** Has no effect. */
  permission?: unknown;
};

/** The app's standard button: reports its events, and a handler that throws doesn't take the app down. */
export function EventButton({
  events = [],
  preventSerialClicksThrottle = 0,
  onPress = () => undefined,
  permission: _,
  children,
  ...rest
}: EventButtonProps) {
  const { preventSerialClicksWrapper, isPreventing } = usePreventSerialClicks(preventSerialClicksThrottle);
  const isGuarded = preventSerialClicksThrottle > 0;

  function press(event: GestureResponderEvent): void {
    if (isGuarded && isPreventing) return;
    try {
      sendEvents(events);
      if (isGuarded) preventSerialClicksWrapper(() => onPress(event));
      else onPress(event);
    } catch (failure) {
      Toast.show(SYSTEM_ERROR, 'caution');
      report(failure, onPress);
    }
  }

  const { hitSlop, style } = rest;
  const rendersMargin = isWeb && !!hitSlop;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      activeOpacity={0.5}
      {...rest}
      style={rendersMargin ? [hitSlopParentStyle, style] : style}
      onPress={press}
    >
      {rendersMargin && <HitSlopArea hitSlop={hitSlop} />}
      {children}
    </TouchableOpacity>
  );
}

function isEvent(value: unknown): value is EventDescriptor {
  const { action, payload } = (value ?? {}) as Partial<EventDescriptor>;
  return Boolean(action && payload);
}

const isEvents = (value: unknown): value is EventDescriptor[] => Array.isArray(value) && value.every(isEvent);

/** A list with a malformed entry sends nothing. */
export function sendEvents(events: unknown): void {
  if (isEvents(events)) events.forEach(send);
}

function send({ action, payload: { eventName, eventData } }: EventDescriptor): void {
  if (action === 'braze') sendLogEvent({ braze: eventName }, { braze: eventData });
  if (action === 'airBridge') sendLogEvent({ airbridge: eventName }, { airbridge: eventData });
}

function report(failure: unknown, handler: PressHandler): void {
  const screen = describeLastScreen();
  if (!screen) {
    errorReporter.captureException(failure);
    return;
  }
  errorReporter.captureException(failure, {
    level: 'fatal',
    extras: { ...screen, '4. Function': String(handler) },
  });
}
