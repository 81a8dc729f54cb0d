import { AxiosError } from 'axios';

import { callThroughRenewal } from '@/core/session/callThroughLogin';
import { getWriter } from '@/core/session/watchMember';

import { apiClient } from './http';
import { isOwnFault, reportFailure } from './reportFailure';
import { getRefusal, isUnanswered } from './requestFailure';

// Whatever changes something on a server goes through here, and has one of three ends. It is done, when the server
// has said so or a look at the server shows it: the promise resolves. It was refused, or never left: the promise
// rejects with the request's failure. Or nobody knows, and it rejects with this error.
export class UnknownEnd extends Error {
  override readonly name = 'UnknownEnd';

  /** `isMissing`: the server shows nothing of an earlier request, which may only be late. This one was held back. */
  constructor(
    cause?: unknown,
    readonly isMissing = false,
  ) {
    super('Nobody knows whether the request was carried out.', { cause });
  }
}

/** What was sent before, without an answer, has arrived. What the form holds now is something else, and still there. */
export class EarlierArrived<Result = unknown> extends Error {
  override readonly name = 'EarlierArrived';

  constructor(readonly found: Result) {
    super('An earlier request was carried out, not this one.');
  }
}

/** No answer, or that of a gateway which has waited in vain. */
const UNANSWERED = [502, 504];

/** Below 500 the server, or the app itself, has refused. Above, it may have failed after the work was done. */
const statusOf = (failure: unknown) => getRefusal(failure)?.status ?? UNANSWERED[0]!;

/** Whether somebody else has signed in since. */
const hasLeft = (writer: ReturnType<typeof getWriter>) => writer !== null && writer !== getWriter();

/** An answer to somebody who has left says nothing to the next one, and opens nothing: it never comes. */
async function forWriter<Result>(delivery: Promise<Result>): Promise<Result> {
  const writer = getWriter();
  try {
    return await delivery;
  } finally {
    if (hasLeft(writer)) await new Promise(() => undefined);
  }
}

/** On a line that hangs nobody waits for a look as long as for a request. */
function glance<Data>(look: Promise<Data>): Promise<Data> {
  const longest = 0.4 * (apiClient.defaults.timeout ?? 0);
  if (!longest) return look;
  let timer: ReturnType<typeof setTimeout>;
  const limit = new Promise<never>((_, reject) => {
    const failure = new AxiosError('The look takes too long.', AxiosError.ETIMEDOUT);
    timer = setTimeout(reject, longest, failure);
  });
  return Promise.race([look, limit]).finally(() => clearTimeout(timer));
}

/** What can't be looked up stands in nobody's way. */
function goWithout(failure: unknown): undefined {
  if (isOwnFault(failure)) reportFailure(failure);
}

export type Change<Result> = {
  request: () => Promise<Result>;
  /** Whether the server has it as it was wanted. Without this, a lost answer stays unknown. */
  isDone?: () => Promise<boolean>;
};

/** A second request may be refused because the first, whose answer was lost, was carried out. So it looks then, too. */
export const deliverChange = <Result>({ request, isDone }: Change<Result>): Promise<Result | undefined> =>
  callThroughRenewal(request).catch(async (failure: unknown) => {
    const status = statusOf(failure);
    // An expired session can't look either, and the login is open already.
    const isFound = status !== 401 && isDone && (await glance(isDone()).catch(goWithout));
    if (!isFound || isOwnFault(failure)) reportFailure(failure);
    if (isFound) return undefined;
    throw UNANSWERED.includes(status) ? new UnknownEnd(failure) : failure;
  });

/** For what may be asked for twice: an edit, a deletion. `sendSwitch` is for what shows every tap at once. */
export const sendChange = <Result>(change: Change<Result>) => forWriter(deliverChange(change));

/** For the look after a deletion: the record is no longer there, or says so itself. */
export const isGone = <Data>(reading: Promise<Data>, saysSo: (data: Data) => boolean = () => false) =>
  reading.then(saysSo, (failure: unknown) => {
    if (getRefusal(failure)?.status === 404) return true;
    throw failure;
  });

/** What was on its way when its answer got lost. Whoever keeps a draft keeps it there, as plain JSON. */
export type Unconfirmed<Body, Before> = { body: Body; before?: Before };

export type Memory<Value> = { read: () => Value | null | undefined; write: (value: Value | null) => unknown };

type Creation<Body, Before, Result> = {
  /** The one thing that must not exist twice: another one neither waits for it nor is taken for it. */
  thing: string;
  body: Body;
  /** What the server has already. It is read first: nothing of that can be what is sent now. */
  readBefore: () => Promise<Before>;
  request: (body: Body) => Promise<Result>;
  /** Looks for what came after `before` and holds everything that was sent. */
  find: (body: Body, before: Before) => Promise<Result | undefined>;
  /** Keeps what is unconfirmed with the draft, which outlasts the app. */
  draft?: Memory<Unconfirmed<Body, Before>>;
  /** False: where the earlier one is missing, the member is asked before it goes out again. */
  maySendAgain?: boolean;
  /** It costs points, so it waits until the looks have told what they can. */
  isPaid?: boolean;
};

const remembered = new Map<string, unknown>();
/** What has not ended yet. Its screen may have been left, and opened again. */
const underWay = new Set<string>();

/** A thing of the member's own. */
export const placeOf = (thing: string) => `${getWriter()} ${thing}`;

/** Whether it was sent, and nobody knows whether it has arrived. */
export const isUnconfirmed = (thing: string) => remembered.has(placeOf(thing));

/** For what has no draft. It lasts as long as the app, and each member has one of his own. */
const memoryAt = <Value>(place: string): Memory<Value> => ({
  read: () => remembered.get(place) as Value | undefined,
  write: (value) => (value ? remembered.set(place, value) : remembered.delete(place)),
});

/** In place of a draft the next member's may stand by then. */
function whileThere<Value>({ read, write }: Memory<Value>): Memory<Value> {
  const writer = getWriter();
  return { read, write: (value) => hasLeft(writer) || write(value) };
}

/** For what must not exist twice: a post, a comment, a purchase. After an unknown end, the next press looks first. */
export async function sendOnce<Body, Before, Result>(
  creation: Creation<Body, Before, Result>,
): Promise<Result> {
  const { thing, draft } = creation;
  const place = placeOf(thing);
  if (underWay.has(place)) throw new UnknownEnd();
  underWay.add(place);
  const memory = draft ? whileThere(draft) : memoryAt<Unconfirmed<Body, Before>>(place);
  return forWriter(deliverOnce(creation, memory).finally(() => underWay.delete(place)));
}

async function deliverOnce<Body, Before, Result>(
  { body, readBefore, request, find, maySendAgain = true, isPaid }: Creation<Body, Before, Result>,
  memory: Memory<Unconfirmed<Body, Before>>,
): Promise<Result> {
  /** Nothing where the server shows nothing of it, or can't tell. Whatever else is sent gets through to it, too. */
  async function look({ body: sent, before }: Unconfirmed<Body, Before>, inTime = glance) {
    if (before === undefined) return undefined;
    try {
      return await inTime(find(sent, before));
    } catch (failure) {
      if (getRefusal(failure)?.status === 401) throw failure;
      if (isPaid || isUnanswered(failure)) throw new UnknownEnd(failure);
      return goWithout(failure);
    }
  }

  const earlier = memory.read();
  if (earlier) {
    const found = await look(earlier, (finding) => finding);
    if (found !== undefined) {
      memory.write(null);
      if (JSON.stringify(earlier.body) !== JSON.stringify(body)) throw new EarlierArrived(found);
      return found;
    }
    if (!maySendAgain) throw new UnknownEnd(undefined, true);
  }

  // What is missing may only be late: it came after that, too.
  const before = earlier?.before ?? (await (isPaid ? readBefore() : glance(readBefore()).catch(goWithout)));
  const sent = { body, before };
  memory.write(sent);
  try {
    const result = await callThroughRenewal(() => request(body));
    memory.write(null);
    return result;
  } catch (failure) {
    const status = statusOf(failure);
    // An earlier one that was only late may be why this one is refused.
    const isClear = status === 401 || (status < 500 && !earlier);
    const found = isClear ? undefined : await look(sent);
    if (found === undefined || isOwnFault(failure)) reportFailure(failure);
    if (found === undefined && UNANSWERED.includes(status)) throw new UnknownEnd(failure);
    memory.write((status === 401 && earlier) || null);
    if (found === undefined) throw failure;
    return found;
  }
}
