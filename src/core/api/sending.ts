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

async function forWriter<Result>(deliver: () => Promise<Result>): Promise<Result> {
  const writer = getWriter();
  const checkWriter = () => {
    if (writer !== null && writer !== getWriter()) throw new MemberHasLeft();
  };
  try {
    return await deliver();
  } finally {
    checkWriter();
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

/** "This may have arrived", and what the server had before. The member may have said that it goes out all the same. */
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
    read: () =>
      storage.getItem(key).then(
        (text) => JSON.parse(text ?? 'null'),
        () => null,
      ),
    write: (mark) =>
      (mark ? storage.setItem(key, JSON.stringify(mark)) : storage.removeItem(key)).catch(() => undefined),
  };
}

type Creation<Before, Result> = {
  request: () => Promise<Result>;
  /** What the server has already. It is read while somebody writes, or beside the request. */
  readBefore: () => Promise<Before>;
  /** The member's own in the same place, if there is one that came after that. */
  findNewer: (before: Before) => Promise<Result | undefined>;
  mark: MarkPlace<Before>;
  /** Two of them do little harm, so it asks only where it finds one. */
  isHarmless?: boolean;
};

/** For what must not exist twice: a post, a comment, a purchase. It is known by being new, never by what it says. */
export const sendOnce = <Before, Result>({
  request,
  readBefore,
  findNewer,
  mark,
  isHarmless,
}: Creation<Before, Result>): Promise<Result> =>
  forWriter(async () => {
    const look = async ({ before }: Mark<Before>): Promise<Result | undefined> => {
      try {
        return before === undefined ? undefined : await findNewer(before);
      } catch (failure) {
        // The login has opened.
        if (getRefusal(failure)?.status === 401) throw failure;
        if (isOwnFault(failure)) reportFailure(failure);
        return undefined;
      }
    };

    const earlier = await mark.read();
    if (earlier && !earlier.isAllowed) {
      const found = await look(earlier);
      const allow = () => mark.write({ ...earlier, isAllowed: true });
      if (found !== undefined || !isHarmless) throw new MayHaveArrived(found, allow);
    }

    let isOpen = true;
    const clear = () => {
      isOpen = false;
      return mark.write(null);
    };
    const reading = readBefore().then(
      (before) => ({ before }),
      () => ({}),
    );
    await mark.write({ before: earlier?.before });
    if (!earlier) void reading.then((own) => isOpen && mark.write(own));

    try {
      const result = await callThroughRenewal(request);
      await clear();
      return result;
    } catch (failure) {
      const status = getRefusal(failure)?.status ?? 500;
      // After an earlier one nobody can tell which of them has arrived. An error may follow on the work.
      const found = earlier || status < 500 ? undefined : await look(await reading);
      const isRefused = !isLost(failure) && !isOwnFault(failure);
      if (found !== undefined || (isRefused && !earlier)) await clear();
      if (found !== undefined) return found;
      throw toEnd(failure);
    }
  });
