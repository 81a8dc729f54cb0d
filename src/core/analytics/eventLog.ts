import { orvikClient } from '@/core/api/http';
import { getCurrentEnv } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import type { NavigationCrumb } from '@/core/navigation/breadCrumbsSlice';
import { SCREEN_NAME } from '@/core/navigation/routeNames';
import { screenChange } from '@/core/navigation/screenChange';
import { getStore } from '@/core/state/store';
import { airbridge } from '@/platform/airbridge';
import { braze } from '@/platform/braze';

import { isEmpty } from '../utils';
import {
  flushBufferEvents,
  initializeEventStore,
  removeSentEvents,
  setBufferEvents,
  setIsSendingEvents,
  type BufferedEvent,
  type OrvikUserEvent,
} from './eventsSlice';

type Attributes = Record<string, unknown>;

export type LogEventNames = { airbridge?: string; braze?: string };
export type LogEventOptions = {
  /** A list makes one Airbridge event of each element, and one record of the event log with all of them. */
  airbridge?: Attributes | Attributes[] | null;
  braze?: Attributes | null;
};

/** An event as data, for buttons, dialogs and tables. Mind the capital B of "airBridge". */
export type EventDescriptor = {
  action: 'airBridge' | 'braze';
  payload: { eventName: string; eventData: Attributes };
};

export const airbridgeEvent = (eventName: string, eventData: Attributes): EventDescriptor => ({
  action: 'airBridge',
  payload: { eventName, eventData },
});

/** From this many waiting records on, the next event takes them along at once. */
const INLINE_SEND_COUNT = 30;
/** A backlog beyond this is dropped: the service takes no larger batch. */
const BATCH_LIMIT = 100;

/** The names of the previous and the current route. */
export function getNavigationState(crumbs: NavigationCrumb[]): [string, string | undefined] {
  return [crumbs.at(-2)?.name ?? 'START', crumbs.at(-1)?.name];
}

/** Reports one user action to the in-house event log, to Airbridge and to Braze. Never throws. */
export function sendLogEvent(names: LogEventNames, options: LogEventOptions = {}): void {
  const given = options.airbridge ?? undefined;
  const properties = options.braze ?? undefined;
  void logToService(names, { ...(given ?? properties) }).catch(() => undefined);
  if ('airbridge' in names) {
    for (const attributes of [given].flat()) {
      airbridge.sendEvent(names.airbridge, {
        ...attributes,
        attributes: { referrer: attributes?.referrer, screen: attributes?.from },
      });
    }
  }
  if (!isWeb) void logToBraze(names.braze, properties).catch(() => undefined);
}

async function logToBraze(name: string | undefined, properties: Attributes = {}): Promise<void> {
  if ((await getCurrentEnv()) === 'dev' || !name || isEmpty(name)) return;
  const { created } = properties;
  // Its SDK takes only a date for a time.
  braze.logEvent(
    name,
    typeof created === 'string' ? { ...properties, created: new Date(created) } : properties,
  );
}

async function logToService(names: LogEventNames, data: Attributes): Promise<void> {
  const { dispatch, getState } = getStore();
  const [previous, current] = getNavigationState(getState().breadCrumbs.navigation);
  // A screen that reports its own opening has no crumb yet: the current one is that of the screen before.
  const origin = (screenChange.isUnderWay && current) || previous;
  const timestamp = new Date().toISOString();
  if ((await getCurrentEnv()) === 'dev') return;

  const from = data.from || SCREEN_NAME[origin];
  const { from: _, ...rest } = data;
  const record: BufferedEvent = {
    timestamp,
    name: 'airbridge' in names ? names.airbridge : names.braze,
    data: from ? { ...rest, from } : rest,
  };
  const { sessionId, bufferEvents, isSendingEvents } = getState().events;
  if (sessionId === null || bufferEvents.length < INLINE_SEND_COUNT || isSendingEvents) {
    dispatch(setBufferEvents(record));
    return;
  }
  const batch = [record, ...bufferEvents].map((event) => ({ ...event, sessionId }));
  const outcome = await requestOrvikLogEvent(batch, bufferEvents.length);
  // The record that set the batch off was never in the buffer: without this it would be lost.
  if (outcome === 'failed') dispatch(setBufferEvents(record));
}

/**
 * Posts one batch. `buffered` says how many of its records wait in the buffer: those leave it once
 * they have arrived, and what was logged meanwhile stays for the next batch.
 */
export async function requestOrvikLogEvent(
  events: OrvikUserEvent[],
  buffered = events.length,
): Promise<'sent' | 'dropped' | 'failed'> {
  const { dispatch } = getStore();
  if (events.length > BATCH_LIMIT) {
    dispatch(initializeEventStore());
    dispatch(flushBufferEvents());
    return 'dropped';
  }
  dispatch(setIsSendingEvents(true));
  try {
    const reply = await orvikClient.post('api/orvik/user-event/logs', { events });
    if (reply.status === 200) {
      dispatch(removeSentEvents(buffered));
      return 'sent';
    }
  } catch {
    // The buffer keeps its records; a later flush takes them along.
  } finally {
    dispatch(setIsSendingEvents(false));
  }
  return 'failed';
}

/** Sends what waits in the buffer. The app container calls it every three seconds. */
export function flushOrvikEventBuffer(): void {
  const { sessionId, bufferEvents, isSendingEvents } = getStore().getState().events;
  if (sessionId === null || bufferEvents.length === 0 || isSendingEvents) return;
  void requestOrvikLogEvent(bufferEvents.map((event) => ({ ...event, sessionId })));
}
