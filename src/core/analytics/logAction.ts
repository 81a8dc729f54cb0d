import { sendLogEvent } from './eventLog';

type Attributes = Record<string, unknown>;

/** Reports a tap or a view to Airbridge. `action` says what was tapped or shown. */
export const logAction = (name: string, action: string | number | undefined, more?: Attributes) =>
  sendLogEvent({ airbridge: name }, { airbridge: { action, ...more } });

/** Reports the same event to Airbridge and to Braze. */
export const logToAirbridgeAndBraze = (name: string | undefined, data: Attributes) =>
  sendLogEvent({ airbridge: name, braze: name }, { airbridge: data, braze: data });
