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

/** If the buffer has this many records, the next event is sent at once, together with all of them. */
const INLINE_SEND_COUNT = 30;
/** The service accepts at most this many records in a request. If there are more, all of them are deleted. */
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
  void logToEventLog(names, { ...(airbridgeData ?? brazeData) }).catch(() => undefined);
  if ('airbridge' in names) {
    const attributesOfEvents = Array.isArray(airbridgeData) ? airbridgeData : [airbridgeData];
    for (const attributes of attributesOfEvents) {
      airbridge.sendEvent(names.airbridge, {
        ...attributes,
        attributes: { referrer: attributes?.referrer, screen: attributes?.from },
      });
    }
  }
  if (!isWeb) void logToBraze(names.braze, brazeData).catch(() => undefined);
}

/** Sends an event to Braze, but not in the development environment. */
async function logToBraze(name: string | undefined, properties: Attributes = {}): Promise<void> {
  if ((await getCurrentEnv()) === 'dev' || !name || isEmpty(name)) return;
  const { created } = properties;
  // The SDK of Braze accepts a time only as a `Date`.
  const brazeProperties =
    typeof created === 'string' ? { ...properties, created: new Date(created) } : properties;
  braze.logEvent(name, brazeProperties);
}

/** Returns the route from which the user has come to the current screen. */
function getPreviousScreen(): string {
  const [previous, current] = getNavigationState(getStore().getState().breadCrumbs.navigation);
  // While a new screen opens, it is not in `breadCrumbs` yet, and `current` is still the previous screen.
  return (screenChange.areEffectsRunning && current) || previous;
}

/**
 * Adds an event to the buffer of the in-house event log. If the buffer is long already, this sends the event at once,
 * together with the buffer.
 */
async function logToEventLog(names: LogEventNames, data: Attributes): Promise<void> {
  const { dispatch, getState } = getStore();
  const previousScreen = getPreviousScreen();
  const timestamp = new Date().toISOString();
  if ((await getCurrentEnv()) === 'dev') return;

  const { from: givenFrom, ...attributes } = data;
  const from = givenFrom || SCREEN_NAME[previousScreen];
  const record: BufferedEvent = {
    timestamp,
    name: 'airbridge' in names ? names.airbridge : names.braze,
    data: from ? { ...attributes, from } : attributes,
  };
  const { sessionId, bufferEvents, isSendingEvents } = getState().events;
  if (sessionId === null || bufferEvents.length < INLINE_SEND_COUNT || isSendingEvents) {
    dispatch(setBufferEvents(record));
    return;
  }
  const batch = [record, ...bufferEvents].map((event) => ({ ...event, sessionId }));
  const outcome = await requestOrvikLogEvent(batch, bufferEvents.length);
  // After a failure the other records are still in the buffer. Add the new one, so that it is sent again as well.
  if (outcome === 'failed') dispatch(setBufferEvents(record));
}

/**
 * Sends records to the in-house event log. After a success, the oldest `bufferedCount` records are removed from the
 * buffer, because these were sent. If there are too many records to send, the buffer is emptied instead.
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
