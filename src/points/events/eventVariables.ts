import type { EventCardVariables, RemoteVariables } from '@/integrations/device/remoteVariables';

type Benefit = NonNullable<RemoteVariables['home']>['benefit'];

/** What the server has set for one event. Empty where it has set nothing. */
export function getEventVariables(benefit: Benefit, eventKey: string): EventCardVariables {
  const group = benefit?.[eventKey];
  return group && typeof group === 'object' ? group : {};
}
