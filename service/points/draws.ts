import data from '../data/events.json';
import type { ServiceRequest } from '../http';
import type { Member } from '../members';
import { createServiceState } from '../memory';

export const DRAW_STATUS = { announced: 0, running: 1, drawn: 2 } as const;

export type Draw = (typeof data.draws)[number];

/** The finished draws, the newest first. */
export const pastDraws = data.draws.filter(({ status }) => status === DRAW_STATUS.drawn).reverse();
export const runningDraw = data.draws.find(({ status }) => status === DRAW_STATUS.running)!;
export const nextDraw = data.draws.find(({ status }) => status === DRAW_STATUS.announced)!;

/** The event that advertises a draw. Most finished draws have no event any more. */
export const findDrawEvent = (draw: Draw) => data.events.find(({ drawId }) => drawId === draw.id);

/** The draw with this id, or the draw whose event has this id. */
export const findDraw = (id: unknown) =>
  data.draws.find((draw) => [draw.id, findDrawEvent(draw)?.id].includes(Number(id)));

/** The ids of the members who have entered a draw, by the id of its event. */
const participantsOf = createServiceState(
  () => new Map(data.events.map(({ id, participantIds }) => [id, new Set<number>(participantIds)])),
);

export const hasEnteredDraw = (
  request: ServiceRequest,
  eventId: number | undefined,
  member: Member | undefined,
) => Boolean(eventId && member && participantsOf(request).get(eventId)?.has(member.id));

export function enterDraw(request: ServiceRequest, draw: Draw, member: Member): void {
  participantsOf(request).get(findDrawEvent(draw)!.id)!.add(member.id);
}

/** The number of entries: those that the data counts, and those since the start of the service. */
export function countDrawEntries(request: ServiceRequest, draw: Draw): number {
  const event = findDrawEvent(draw);
  if (!event) return draw.entryCount;
  const newEntries = participantsOf(request).get(event.id)!.size - event.participantIds.length;
  return draw.entryCount + newEntries;
}
