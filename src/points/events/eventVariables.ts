import type { EventCardVariables, RemoteVariables } from '@/integrations/device/remoteVariables';

type Benefit = NonNullable<RemoteVariables['home']>['benefit'];

/** Returns the remote variables of one event. The record is empty if there are none. */
export function getEventVariables(benefit: Benefit, eventKey: string): EventCardVariables {
  const group = benefit?.[eventKey];
  return group && typeof group === 'object' ? group : {};
}
