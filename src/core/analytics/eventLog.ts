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
  /** If this is a list, Airbridge gets one event for each element, and the event log one record with all of them. */
  airbridge?: Attributes | Attributes[] | null;
  braze?: Attributes | null;
};

/** An event that a button or a dialog gets as a prop, and sends later. */
export type EventDescriptor = {
  /** The service that gets the event. Here "airBridge" has a capital B. */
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

/** Returns the names of the last two routes that the user has opened. */
export function getNavigationState(crumbs: NavigationCrumb[]): [string, string | undefined] {
  return [crumbs.at(-2)?.name ?? 'START', crumbs.at(-1)?.name];
}

/**
 * Sends an event to the in-house event log, and to Airbridge and Braze if `names` has a name for them. Never throws.
 */
export function sendLogEvent(names: LogEventNames, options: LogEventOptions = {}): void {
  const airbridgeData = options.airbridge ?? undefined;
  const brazeData = options.braze ?? undefined;
  // If the data are a list, this makes an object of it, with the keys "0", "1" and so on.
  const eventLogData = { ...(airbridgeData ?? brazeData) };
  void logToEventLog(names, eventLogData).catch(() => undefined);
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
  const [secondLastRoute, lastRoute] = getNavigationState(getStore().getState().breadCrumbs.navigation);
  // While a new screen opens, `breadCrumbs` doesn't contain it yet, so the last route is the previous screen.
  if (screenChange.areEffectsRunning && lastRoute) return lastRoute;
  return secondLastRoute;
}

/** Adds an event to the buffer of the in-house event log. If the buffer is long already, sends all events at once. */
async function logToEventLog(names: LogEventNames, data: Attributes): Promise<void> {
  const { dispatch, getState } = getStore();
  // Read these two before the `await`, because the user may open another screen meanwhile.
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
  const isInBackground = sessionId === null;
  const isBufferShort = bufferEvents.length < INLINE_SEND_COUNT;
  if (isInBackground || isSendingEvents || isBufferShort) {
    dispatch(setBufferEvents(record)); // Adds the record to the buffer.
    return;
  }
  const batch = [record, ...bufferEvents].map((event) => ({ ...event, sessionId }));
  const outcome = await requestOrvikLogEvent(batch, bufferEvents.length);
  // After a failure, the buffer still has its records. Add the new one, so that all of them are sent later.
  if (outcome === 'failed') dispatch(setBufferEvents(record));
}

/**
 * Sends records to the in-house event log, and then removes them from the buffer. `bufferedCount` says how many of them
 * are in the buffer.
 */
export async function requestOrvikLogEvent(
  events: OrvikUserEvent[],
  bufferedCount = events.length,
): Promise<'sent' | 'dropped' | 'failed'> {
  const { dispatch } = getStore();
  if (events.length > BATCH_LIMIT) {
    // The service would refuse so many records. Drop them, and begin a new session with an empty buffer.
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
