import { callThroughRenewal } from '@/core/session/callThroughLogin';
import { getWriter } from '@/core/session/watchMember';

import { getRefusal } from './requestFailure';

// Whatever changes something on a server goes through here, and has one of three ends. It is done, when the server
// has said so or a look at the server shows it: the promise resolves. It was refused, or never left: the promise
// rejects with the request's failure. Or nobody knows, and it rejects with this error.
export class UnknownEnd extends Error {
  override readonly name = 'UnknownEnd';
  /** The server was asked, and has nothing of it yet. A late request may still arrive. */
  readonly isMissing: boolean;

  constructor(isMissing: boolean) {
    super('Nobody knows whether the request was carried out.');
    this.isMissing = isMissing;
  }
}

/** No answer, or that of a gateway which has waited in vain. */
const UNANSWERED = [502, 504];

/** Below 500 the server, or the app itself, has refused. Above, it may have failed after the work was done. */
const statusOf = (failure: unknown) => getRefusal(failure)?.status ?? UNANSWERED[0]!;

/** Tells later whether somebody else has signed in meanwhile. */
function watchWriter(): () => boolean {
  const writer = getWriter();
  return () => writer !== null && writer !== getWriter();
}

/** An answer to somebody who has left says nothing to the next one, and opens nothing: it never comes. */
async function forWriter<Result>(delivery: Promise<Result>): Promise<Result> {
  const hasLeft = watchWriter();
  try {
    return await delivery;
  } finally {
    if (hasLeft()) await new Promise(() => undefined);
  }
}

type Change<Result> = {
  request: () => Promise<Result>;
  /** Whether the server has it as it was wanted. Without this, a lost answer stays unknown. */
  isDone?: () => Promise<boolean>;
};

/**
 * For what may be asked for twice: an edit, a deletion, a switch. A second request may be refused because the first,
 * whose answer was lost, was carried out. So a refusal is looked into as well.
 */
export const sendChange = <Result>({ request, isDone }: Change<Result>): Promise<Result | undefined> =>
  forWriter(
    callThroughRenewal(request).catch(async (failure: unknown) => {
      const status = statusOf(failure);
      // An expired session can't look either, and the login is open already.
      const isFound = status === 401 ? undefined : await isDone?.().catch(() => undefined);
      if (isFound) return undefined;
      throw UNANSWERED.includes(status) ? new UnknownEnd(isFound === false) : failure;
    }),
  );

/** For the look after a deletion: the record is no longer there, or says so itself. */
export const isGone = <Data>(reading: Promise<Data>, saysSo: (data: Data) => boolean = () => false) =>
  reading.then(saysSo, (failure: unknown) => {
    if (getRefusal(failure)?.status === 404) return true;
    throw failure;
  });

/** What was on its way when its answer got lost. Whoever keeps a draft keeps it there, as plain JSON. */
export type Unconfirmed<Body, Before, Result> = {
  body: Body;
  before: Before;
  /** It has arrived, but what was typed since has not. */
  result?: Result;
};

export type Memory<Value> = { read: () => Value | null | undefined; write: (value: Value | null) => unknown };

type Creation<Body, Before, Result> = {
  body: Body;
  /** What the server has already. It is read first: nothing of that can be what is sent now. */
  readBefore: () => Promise<Before>;
  request: (body: Body) => Promise<Result>;
  /** Looks for what came after `before` and holds everything that was sent. */
  find: (body: Body, before: Before) => Promise<Result | undefined>;
  /** Brings what has arrived up to what was typed since. Without it, what has arrived counts as it is. */
  amend?: (found: Result, body: Body) => Promise<Result>;
  memory: Memory<Unconfirmed<Body, Before, Result>>;
  /** False: where the earlier one is missing, the member is asked before it goes out again. */
  maySendAgain?: boolean;
};

/** The memories of what has not ended yet. Its screen may have been left, and opened again. */
const underWay = new WeakSet<object>();

/** For what must not exist twice: a post, a comment, a purchase. After an unknown end, the next press looks first. */
export async function sendOnce<Body, Before, Result>(
  creation: Creation<Body, Before, Result>,
): Promise<Result> {
  const { memory } = creation;
  if (underWay.has(memory)) throw new UnknownEnd(false);
  underWay.add(memory);
  return forWriter(deliverOnce(creation).finally(() => underWay.delete(memory)));
}

async function deliverOnce<Body, Before, Result>(creation: Creation<Body, Before, Result>): Promise<Result> {
  const { body, readBefore, request, find, amend, memory, maySendAgain = true } = creation;
  const hasLeft = watchWriter();
  const remember: typeof memory.write = (value) => hasLeft() || memory.write(value);

  async function look(sent: Unconfirmed<Body, Before, Result>): Promise<Result | undefined> {
    try {
      return sent.result ?? (await find(sent.body, sent.before));
    } catch {
      throw new UnknownEnd(false);
    }
  }

  const earlier = memory.read();
  if (earlier) {
    const found = await look(earlier);
    if (found !== undefined) {
      const isChanged = amend && JSON.stringify(earlier.body) !== JSON.stringify(body);
      if (isChanged) remember({ ...earlier, result: found });
      const result = isChanged ? await amend(found, body) : found;
      remember(null);
      return result;
    }
    if (!maySendAgain) throw new UnknownEnd(true);
  }

  // What is missing may only be late: it came after that, too.
  const sent = { body, before: earlier?.before ?? (await readBefore()) };
  remember(sent);
  try {
    const result = await callThroughRenewal(() => request(body));
    remember(null);
    return result;
  } catch (failure) {
    const status = statusOf(failure);
    // An earlier one that was only late may be why this one is refused.
    const isClear = status === 401 || (status < 500 && !earlier);
    const result = isClear ? undefined : await look(sent);
    if (result === undefined && UNANSWERED.includes(status)) throw new UnknownEnd(true);
    remember(null);
    if (result === undefined) throw failure;
    return result;
  }
}

function createMemory(): Memory<unknown> {
  let held: { writer: unknown; value: unknown } | undefined;
  return {
    read: () => (held?.writer === getWriter() ? held?.value : null),
    write: (value) => void (held = value ? { writer: getWriter(), value } : undefined),
  };
}

const memories = new Map<string, Memory<unknown>>();

/** For a form without a draft. It lasts as long as the app and its member. */
export function memoryOf<Value>(key: string): Memory<Value> {
  const memory = memories.get(key) ?? createMemory();
  memories.set(key, memory);
  return memory as Memory<Value>;
}
