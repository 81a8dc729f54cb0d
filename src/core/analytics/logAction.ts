import { sendLogEvent } from './eventLog';

type Attributes = Record<string, unknown>;

/** Reports to Airbridge and the in-house event log what the user has tapped or seen: the `action`. */
export const logAction = (name: string, action: string | number | undefined, attributes?: Attributes) =>
  sendLogEvent({ airbridge: name }, { airbridge: { action, ...attributes } });

/** Reports an event to Airbridge, Braze and the in-house event log, with the same attributes. */
export const logToAirbridgeAndBraze = (name: string | undefined, data: Attributes) =>
  sendLogEvent({ airbridge: name, braze: name }, { airbridge: data, braze: data });
