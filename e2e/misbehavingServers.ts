import { features } from '../service/features';
import { html, ok, refuse, type Route, type ServiceReply } from '../service/http';

/** Gives the reply of a server in trouble. `answer` has the sound one. */
type Misbehaviour = (answer: () => Promise<ServiceReply>) => ServiceReply | Promise<ServiceReply>;

function withoutRows(value: unknown): unknown {
  if (Array.isArray(value)) return [];
  if (!value || typeof value !== 'object' || Buffer.isBuffer(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, withoutRows(member)]));
}

/** A list or a record with each of its members changed. All else stays as it is. */
function inside(value: unknown, change: (member: unknown) => unknown): unknown {
  if (Array.isArray(value)) return value.map(change);
  if (!value || typeof value !== 'object' || Buffer.isBuffer(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, change(member)]));
}

/** The sound reply, with null for every such value below its envelope. */
const withNullFor =
  (isMissing: (value: unknown) => boolean): Misbehaviour =>
  async (answer) => {
    const blank = (value: unknown): unknown => (isMissing(value) ? null : inside(value, blank));
    const { body, ...reply } = await answer();
    const hasEnvelope = Object.keys(body ?? {}).some((name) => ['data', 'result'].includes(name));
    return { ...reply, body: inside(body, hasEnvelope ? (member) => inside(member, blank) : blank) };
  };

export const MISBEHAVIOURS = {
  'fail with 500': () => refuse(500, 'Internal Server Error'),
  'cannot be reached': () => ({ isCutOff: true }),
  'answer {}': () => ({ body: {} }),
  'answer null data': () => ok(null, { result: null }),
  'answer an HTML page': () => html('<!doctype html><title>Wi-Fi</title><h1>Sign in to this network</h1>'),
  'answer empty lists': async (answer) => {
    const reply = await answer();
    return { ...reply, body: withoutRows(reply.body) };
  },
  'answer a list for everything': () => ok([], { result: [] }),
  'answer null for texts': withNullFor((value) => typeof value === 'string'),
  'answer null for numbers': withNullFor((value) => typeof value === 'number'),
  'answer null for lists': withNullFor(Array.isArray),
} satisfies Record<string, Misbehaviour>;

export type Trouble = keyof typeof MISBEHAVIOURS;

export const FAILURES = ['fail with 500', 'cannot be reached', 'answer an HTML page'] as const;
export const HOLLOW_ANSWERS = ['answer {}', 'answer null data', 'answer a list for everything'] as const;
/** Numbers first: the app reads its remote variables only as it starts, and their texts choose between screens. */
export const NULL_ANSWERS = [
  'answer null for numbers',
  'answer null for texts',
  'answer null for lists',
] as const;

/** Overrides for all servers, which misbehave for as long as `trouble` is set. Crash reports still arrive. */
export function unreliableServers() {
  const servers = {
    trouble: undefined as Misbehaviour | undefined,
    overrides: features
      .filter(({ role }) => role !== 'errors')
      .map((route): Route => ({
        ...route,
        handle: (request) => {
          const answer = async () => route.handle(request);
          return servers.trouble ? servers.trouble(answer) : answer();
        },
      })),
  };
  return servers;
}

/** What a missing value looks like once it has been put into a text. */
export const BROKEN_TEXT = /undefined|NaN|\bnull\b|\[object|Invalid Date|Infinity/;

/** What only a server can know: that there is nothing, or how little there is. */
export const FALSE_ANSWER = /(?<!수 )없(습니다|어요|으시네요)|^0 ?(P|건|개|명|원|만원|점|대.*)?$/;
