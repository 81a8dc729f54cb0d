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

/**
 * Sends analytics events to three services: Airbridge, Braze and the in-house event log. Records of the event log first
 * wait in a buffer (`eventsSlice.ts`), and are sent together every few seconds. Most code calls `logAction` instead of
 * this file.
 */

type Attributes = Record<string, unknown>;

export type LogEventNames = { airbridge?: string; braze?: string };
export type LogEventOptions = {
  /** A list sends one Airbridge event for each element, but only one record with all elements to the event log. */
  airbridge?: Attributes | Attributes[] | null;
  braze?: Attributes | null;
};

/** An event as an object, which buttons and dialogs get as a property. Here "airBridge" has a capital B. */
export type EventDescriptor = {
  action: 'airBridge' | 'braze';
  payload: { eventName: string; eventData: Attributes };
};

export const airbridgeEvent = (eventName: string, eventData: Attributes): EventDescriptor => ({
  action: 'airBridge',
  payload: { eventName, eventData },
});

/** If so many records are waiting, the next event sends them at once. */
const INLINE_SEND_COUNT = 30;
/** The service accepts no more records at once. If more are waiting, they are deleted. */
const BATCH_LIMIT = 100;

/** Returns the names of the previous and the current route. */
export function getNavigationState(crumbs: NavigationCrumb[]): [string, string | undefined] {
  return [crumbs.at(-2)?.name ?? 'START', crumbs.at(-1)?.name];
}

/**
 * Sends an event to the in-house event log, and to Airbridge and Braze if `names` has a name for them. Never throws.
 */
export function sendLogEvent(names: LogEventNames, options: LogEventOptions = {}): void {
  const airbridgeData = options.airbridge ?? undefined;
  const brazeData = options.braze ?? undefined;
  void logToService(names, { ...(airbridgeData ?? brazeData) }).catch(() => undefined);
  if ('airbridge' in names) {
    for (const attributes of [airbridgeData].flat()) {
      airbridge.sendEvent(names.airbridge, {
        ...attributes,
        attributes: { referrer: attributes?.referrer, screen: attributes?.from },
      });
    }
  }
  if (!isWeb) void logToBraze(names.braze, brazeData).catch(() => undefined);
}

async function logToBraze(name: string | undefined, properties: Attributes = {}): Promise<void> {
  if ((await getCurrentEnv()) === 'dev' || !name || isEmpty(name)) return;
  const { created } = properties;
  // The SDK of Braze accepts a time only as a `Date`.
  const brazeProperties =
    typeof created === 'string' ? { ...properties, created: new Date(created) } : properties;
  braze.logEvent(name, brazeProperties);
}

async function logToService(names: LogEventNames, data: Attributes): Promise<void> {
  const { dispatch, getState } = getStore();
  const [previous, current] = getNavigationState(getState().breadCrumbs.navigation);
  // If a screen reports that it has opened, it is not in `breadCrumbs` yet, and `current` is still the previous screen.
  const previousScreen = (screenChange.areEffectsRunning && current) || previous;
  const timestamp = new Date().toISOString();
  if ((await getCurrentEnv()) === 'dev') return;

  const from = data.from || SCREEN_NAME[previousScreen];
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
  // The other records are still in the buffer. Add the new one, so that it is sent again as well.
  if (outcome === 'failed') dispatch(setBufferEvents(record));
}

/**
 * Sends records to the event log. `bufferedCount` is how many of them come from the buffer. If the service has received
 * them, they are removed there. Records that were added during the request stay.
 */
export async function requestOrvikLogEvent(
  events: OrvikUserEvent[],
  bufferedCount = events.length,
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
      dispatch(removeSentEvents(bufferedCount));
      return 'sent';
    }
  } catch {
    // The records stay in the buffer, and are sent again later.
  } finally {
    dispatch(setIsSendingEvents(false));
  }
  return 'failed';
}

/** Sends all records of the buffer. `AppContainer` calls this every three seconds. */
export function flushOrvikEventBuffer(): void {
  const { sessionId, bufferEvents, isSendingEvents } = getStore().getState().events;
  if (sessionId === null || bufferEvents.length === 0 || isSendingEvents) return;
  void requestOrvikLogEvent(bufferEvents.map((event) => ({ ...event, sessionId })));
}
