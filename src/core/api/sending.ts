import { callThroughRenewal } from '@/core/session/callThroughLogin';
import { getWriter } from '@/core/session/watchMember';
import { storage } from '@/core/state/storage';

import { isOwnFault, reportFailure } from './reportFailure';
import { getRefusal, type Refusal } from './requestFailure';

// Whatever changes something on a server goes through here, and has one of three ends. It is done, and the promise
// resolves. It was refused, and the promise rejects with the request's failure. Or nobody knows, and it rejects with
// this error.
export class UnknownEnd extends Error {
  override readonly name = 'UnknownEnd';

  constructor(cause: unknown) {
    super('Nobody knows whether the request was carried out.', { cause });
  }
}

/** An answer to somebody who has left says nothing to the next one, and opens nothing. */
export class MemberHasLeft extends Error {
  override readonly name = 'MemberHasLeft';
}

/**
 * Nothing was sent, since an earlier request may have done it. `found` is what the server has got since then. With
 * `allow` the member says that the next press shall send it all the same.
 */
export class MayHaveArrived<Result = unknown> extends Error {
  override readonly name = 'MayHaveArrived';

  constructor(
    readonly found: Result | undefined,
    readonly allow: () => unknown,
  ) {
    super('An earlier request may have been carried out.');
  }
}

/** No answer, or that of a gateway which has waited in vain. */
function isLost(failure: unknown): boolean {
  const status = getRefusal(failure)?.status;
  if (status !== undefined) return status === 502 || status === 504;
  return !isOwnFault(failure) && !(failure instanceof MemberHasLeft);
}

/** What the caller is told. A fault of the app's own is reported where it is told. */
function toEnd(failure: unknown): unknown {
  if (getRefusal(failure) || isLost(failure)) reportFailure(failure);
  return isLost(failure) ? new UnknownEnd(failure) : failure;
}

/** Tells later whether its member is still there. */
function watchWriter(): () => boolean {
  const writer = getWriter();
  return () => writer === null || writer === getWriter();
}

async function forWriter<Result>(deliver: () => Promise<Result>): Promise<Result> {
  const isThere = watchWriter();
  try {
    return await deliver();
  } finally {
    if (!isThere()) throw new MemberHasLeft();
  }
}

const attempt = <Result>(request: () => Promise<Result>) => forWriter(() => callThroughRenewal(request));

/** For what disturbs somebody, such as an SMS: it goes out again only when the member presses again. */
export const sendOnPress = <Result>(request: () => Promise<Result>): Promise<Result> =>
  attempt(request).catch((failure: unknown) => Promise.reject(toEnd(failure)));

/**
 * For what may be asked for twice: an edit, a deletion. Without an answer the same request goes out once more, and what
 * the server says then counts. `wasDone` is for a server that refuses what it has done already.
 */
export function sendChange<Result>(request: (isRepeated: boolean) => Promise<Result>): Promise<Result>;
export function sendChange<Result>(
  request: (isRepeated: boolean) => Promise<Result>,
  wasDone: (refusal: Refusal) => boolean | Promise<boolean>,
): Promise<Result | undefined>;
export function sendChange<Result>(
  request: (isRepeated: boolean) => Promise<Result>,
  wasDone: (refusal: Refusal) => boolean | Promise<boolean> = () => false,
): Promise<Result | undefined> {
  return forWriter(async () => {
    try {
      return await attempt(() => request(false)).catch((failure: unknown) => {
        if (!isLost(failure)) throw failure;
        return attempt(() => request(true));
      });
    } catch (failure) {
      const refusal = getRefusal(failure);
      const ask = async () => refusal !== undefined && refusal.status !== 401 && wasDone(refusal);
      if (await ask().catch(() => false)) return undefined;
      throw toEnd(failure);
    }
  });
}

/** For a deletion, which is refused when there is nothing left to delete. */
export const isGone = ({ status }: Refusal) => status === 404;

/**
 * "This may have arrived", and what the server had before, if that was known at the press. The member may have said that
 * it goes out all the same.
 */
export type Mark<Before = number> = { before?: Before; isAllowed?: true };

/** Where a form keeps its mark: in its draft, so that both outlast the app, and whoever discards the one drops the other. */
export type MarkPlace<Before = number> = {
  read: () => Mark<Before> | null | undefined | Promise<Mark<Before> | null | undefined>;
  write: (mark: Mark<Before> | null) => unknown;
};

/** For a form that ends with its screen. */
export function newMark(): MarkPlace {
  let held: Mark | null = null;
  return {
    read: () => held,
    write: (mark) => {
      held = mark;
    },
  };
}

/** For what has no form. */
export function markOnDevice<Before = number>(thing: string): MarkPlace<Before> {
  const key = `mayHaveArrived/${getWriter()}/${thing}`;
  return {
    read: async () => JSON.parse((await storage.getItem(key)) ?? 'null'),
    write: (mark) => (mark ? storage.setItem(key, JSON.stringify(mark)) : storage.removeItem(key)),
  };
}

type Creation<Before, Result> = {
  request: () => Promise<Result>;
  /** What the server had before, as it is known, and as it is read beside the request. That may see the new one already. */
  takeBefore: () => { known: Before | undefined; reading: Promise<Before> };
  /** The member's own in the same place, if there is one that came after that, or any if nobody knows. */
  findNewer: (before: Before | undefined) => Promise<Result | undefined>;
  mark: MarkPlace<Before>;
  /** Two of them do little harm, so it asks only where it finds one. */
  isHarmless?: boolean;
};

/** What can't be looked up is not known. After a 401 the login has opened. */
function goWithout(failure: unknown): undefined {
  if (getRefusal(failure)?.status === 401) throw failure;
  if (isOwnFault(failure)) reportFailure(failure);
}

/** For what must not exist twice: a post, a comment, a purchase. It is known by being new, never by what it says. */
export const sendOnce = <Before, Result>(creation: Creation<Before, Result>): Promise<Result> =>
  forWriter(async () => {
    const { request, takeBefore, findNewer, mark, isHarmless } = creation;
    const isThere = watchWriter();
    // In place of the draft the next member's may stand by then.
    const write: typeof mark.write = (value) => isThere() && mark.write(value);

    const earlier = await mark.read();
    if (earlier && !earlier.isAllowed) {
      const found = await findNewer(earlier.before).catch(goWithout);
      const allow = () => write({ ...earlier, isAllowed: true });
      if (found !== undefined || !isHarmless) throw new MayHaveArrived(found, allow);
    }

    const { known, reading } = takeBefore();
    // It may fail before anybody asks for it.
    reading.catch(() => undefined);
    await write({ before: earlier ? earlier.before : known });
    try {
      const result = await callThroughRenewal(request);
      await write(null);
      return result;
    } catch (failure) {
      const status = getRefusal(failure)?.status;
      // After an earlier one nobody can tell which of them has arrived. An error may follow on the work.
      const isVain = earlier || (status ?? 500) < 500;
      const found = isVain ? undefined : await reading.then(findNewer).catch(goWithout);
      if (found !== undefined || (!earlier && status && !isLost(failure))) await write(null);
      if (found !== undefined) return found;
      throw toEnd(failure);
    }
  });
