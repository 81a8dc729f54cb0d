import { features } from '../service/features';
import { answerWithHtml, answerWithData, refuse, type Route, type ServiceReply } from '../service/http';

// Makes the stand-in service answer as broken servers do: with errors, without data, or with wrong data. The tests
// check that no screen crashes or shows something false.

/** Returns a wrong reply. Some faults change the correct reply, which `getCorrectReply` returns. */
type Misbehaviour = (getCorrectReply: () => Promise<ServiceReply>) => ServiceReply | Promise<ServiceReply>;

/** Changes each item of a list, or each field of an object. Returns any other value as it is. */
function mapMembers(value: unknown, change: (member: unknown, name?: string) => unknown): unknown {
  if (Array.isArray(value)) return value.map((item) => change(item));
  if (!value || typeof value !== 'object' || Buffer.isBuffer(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, change(member, name)]));
}

/** Replaces all lists in a value with empty ones. */
function emptyLists(value: unknown): unknown {
  return Array.isArray(value) ? [] : mapMembers(value, emptyLists);
}

/** The fields without which the app can't show a screen. The servers always send them. */
const PROMISED_FIELDS = new Set(['balance', 'id', 'id_cargrade', 'id_contents', 'licensePlate']);

/**
 * Creates a fault that replaces all values of some kind with null, except the promised fields. Also replaces a list that is the
 * whole answer.
 */
const createNullFault =
  (isReplaced: (value: unknown) => boolean): Misbehaviour =>
  async (getCorrectReply) => {
    const replace = (value: unknown, name?: string): unknown => {
      const isPromised = name !== undefined && PROMISED_FIELDS.has(name);
      return isReplaced(value) && !isPromised ? null : mapMembers(value, replace);
    };
    const { body, ...reply } = await getCorrectReply();
    return { ...reply, body: Array.isArray(body) ? replace(body) : mapMembers(body, replace) };
  };

export const MISBEHAVIOURS = {
  'fail with 500': () => refuse(500, 'Internal Server Error'),
  'cannot be reached': () => ({ isCutOff: true }),
  'answer {}': () => ({ body: {} }),
  'answer null data': () => answerWithData(null, { result: null }),
  'answer an HTML page': () =>
    answerWithHtml('<!doctype html><title>Wi-Fi</title><h1>Sign in to this network</h1>'),
  'answer empty lists': async (getCorrectReply) => {
    const reply = await getCorrectReply();
    return { ...reply, body: emptyLists(reply.body) };
  },
  'answer a list for everything': () => answerWithData([], { result: [] }),
  'answer null for texts': createNullFault((value) => typeof value === 'string'),
  'answer null for numbers': createNullFault((value) => typeof value === 'number'),
  'answer null for lists': createNullFault(Array.isArray),
} satisfies Record<string, Misbehaviour>;

export type Trouble = keyof typeof MISBEHAVIOURS;

/** The answers that lack single fields, or have null in place of lists. */
export const INCOMPLETE_ANSWERS = [
  'answer empty lists',
  'answer null for numbers',
  'answer null for texts',
  'answer null for lists',
] as const;

/** Matches the texts with which a screen or a section says that it could not load. */
export const LOAD_FAILURE = /불러오지 못했(습니다|어요)/;

export const FAILURES = ['fail with 500', 'cannot be reached', 'answer an HTML page'] as const;
export const HOLLOW_ANSWERS = ['answer {}', 'answer null data', 'answer a list for everything'] as const;
/**
 * The order matters: null for texts must not be the first fault. The app reads its remote variables only when it
 * starts, which is during the first fault. Some of these variables are texts that decide which screens the app shows.
 */
export const NULL_ANSWERS = [
  'answer null for numbers',
  'answer null for texts',
  'answer null for lists',
] as const;

/**
 * Returns overrides for all routes of the stand-in service. They misbehave while `trouble` is set. Only the server for crash
 * reports always works.
 */
export function createMisbehavingServers() {
  const servers = {
    trouble: undefined as Misbehaviour | undefined,
    overrides: features
      .filter(({ role }) => role !== 'errors')
      .map((route): Route => ({
        ...route,
        handle: (request) => {
          const getCorrectReply = async () => route.handle(request);
          return servers.trouble ? servers.trouble(getCorrectReply) : getCorrectReply();
        },
      })),
  };
  return servers;
}

/** Matches texts into which the app has put a missing value, such as "undefined원". */
export const BROKEN_TEXT = /undefined|NaN|\bnull\b|\[object|Invalid Date|Infinity/;

/**
 * Matches texts that say that there is nothing, such as "0건" or "없습니다". If a server has failed, the app can't know that,
 * so these texts would be false.
 */
export const FALSE_ANSWER = /(?<!수 )없(습니다|어요|으시네요)|^0 ?(P|건|개|명|원|만원|점|대.*)?$/;
