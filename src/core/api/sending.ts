import { callWithTokenRetry } from '@/core/session/callWithRetry';
import { getContentOwner } from '@/core/session/watchMember';
import { storage } from '@/core/state/storage';

import type { Baseline } from './ownRecords';
import { isProgrammingError, reportFailure } from './reportFailure';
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
 * `allow` the member says that this is another, or shall go out all the same.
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
  return !isProgrammingError(failure) && !(failure instanceof MemberHasLeft);
}

/** What the caller is told. A fault of the app's own is reported where it is told. */
function toEnd(failure: unknown, isUnknown = isLost(failure)): unknown {
  if (isProgrammingError(failure)) return failure;
  if (getRefusal(failure) || isUnknown) reportFailure(failure);
  return isUnknown ? new UnknownEnd(failure) : failure;
}

async function forWriter<Result>(deliver: (isThere: () => boolean) => Promise<Result>): Promise<Result> {
  const writer = getContentOwner();
  const isThere = () => writer === null || writer === getContentOwner();
  try {
    return await deliver(isThere);
  } finally {
    if (!isThere()) throw new MemberHasLeft();
  }
}

const attempt = <Result>(request: () => Promise<Result>) => forWriter(() => callWithTokenRetry(request));

/** For what disturbs somebody, such as an SMS: it goes out again only when the member presses again. */
export const sendOnPress = <Result>(request: () => Promise<Result>): Promise<Result> =>
  attempt(request).catch((failure: unknown) => Promise.reject(toEnd(failure)));

type Change<Result> = (isRepeated: boolean) => Promise<Result>;
type WasDone = (refusal: Refusal) => boolean | Promise<boolean>;

/**
 * For what may be asked for twice: an edit, a deletion. Without an answer the same request goes out once more, and what
 * the server says then counts. `wasDone` is for a server that refuses what it has done already.
 */
export function sendChange<Result>(request: Change<Result>): Promise<Result>;
export function sendChange<Result>(request: Change<Result>, wasDone: WasDone): Promise<Result | undefined>;
export function sendChange<Result>(request: Change<Result>, wasDone: WasDone = () => false) {
  return forWriter<Result | undefined>(async () => {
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
export const isNotFound = ({ status }: Refusal) => status === 404;

/** "This may have arrived", and what the server had before, if that was known at the press. */
export type SentMark<Before = number> = { before?: Before };

/** Where a form keeps its mark: in its draft, so that both outlast the app, and whoever discards the one drops the other. */
export type SentMarkStorage<Before = number> = {
  read: () => SentMark<Before> | null | undefined | Promise<SentMark<Before> | null | undefined>;
  write: (mark: SentMark<Before> | null) => unknown;
};

/** For what is kept in no draft of its own. */
export function createDeviceMark<Before = number>(thing: string): SentMarkStorage<Before> {
  const key = `mayHaveArrived/${getContentOwner()}/${thing}`;
  return {
    read: async () => JSON.parse((await storage.getItem(key)) ?? 'null'),
    write: (mark) => (mark ? storage.setItem(key, JSON.stringify(mark)) : storage.removeItem(key)),
  };
}

/**
 * How a creation has ended that failed. Below 500 the server has said no. What has come since the press is this one. What
 * came while its member wrote may be another, so only where nothing has come an error tells that the work was not done.
 * Without an answer it may still arrive. For nothing there is null, and undefined where nobody knows.
 */
export function judgeOutcome(status?: number, sinceWriting?: unknown, sincePress?: unknown) {
  if (status !== undefined && status < 500) return 'refused';
  if (sincePress) return 'arrived';
  return status !== undefined && sinceWriting === null ? 'refused' : 'unknown';
}

type Trace<Before, Result> = {
  /** The member's own in the same place, if there is one that came after that. */
  findNewer: (before: Before) => Promise<Result | undefined>;
  mark: SentMarkStorage<Before>;
  /** Two of them do little harm, so it asks only where it finds one. */
  isHarmless?: boolean;
};

type Creation<Before, Result> = Trace<Before, Result> & {
  request: () => Promise<Result>;
  /** What the server has before: `known` to whoever writes, and as it is read beside the request. */
  before: Pick<Baseline<Before>, 'known' | 'renew'> & { read: () => Promise<Before | undefined> };
};

/** What can't be looked up is not known. After a 401 the login has opened. */
function goWithout(failure: unknown): undefined {
  if (getRefusal(failure)?.status === 401) throw failure;
  if (isProgrammingError(failure)) reportFailure(failure);
}

/** What has come since that moment, or null. Nobody can tell without one: what was there before would pass for it. */
const look = async <Before, Result>(
  { findNewer }: Pick<Trace<Before, Result>, 'findNewer'>,
  before: Before | undefined,
) => (before === undefined ? undefined : findNewer(before).then((found) => found ?? null, goWithout));

/** Rejects when an earlier one may have arrived: only its member can say whether this is another. */
export async function checkEarlierAttempt<Before, Result>({ mark, ...trace }: Trace<Before, Result>) {
  const earlier = await mark.read();
  if (!earlier) return;
  const found = (await look(trace, earlier.before)) ?? undefined;
  if (found !== undefined || !trace.isHarmless) throw new MayHaveArrived(found, () => mark.write(null));
}

/**
 * Only a reading that comes before the request tells that what is found afterwards is new. So it gets this many
 * milliseconds ahead, and nobody waits for a slower one.
 */
const HEAD_START = 200;

/** For what must not exist twice: a post, a comment, a purchase. It is known by being new, never by what it says. */
export const sendOnce = <Before, Result>(creation: Creation<Before, Result>): Promise<Result> =>
  forWriter(async (isThere) => {
    const { request, before, mark } = creation;
    let isMarked = false;
    const write: typeof mark.write = (value) => {
      isMarked = value !== null;
      // In place of the draft the next member's may stand by then.
      return isThere() && mark.write(value);
    };
    await checkEarlierAttempt({ ...creation, mark: { ...mark, write } });

    const reading = before.read().catch(() => undefined);
    const headStart = new Promise<undefined>((go) => setTimeout(go, HEAD_START));
    const ahead = (await Promise.race([reading, headStart])) ?? before.known();
    await write({ before: ahead });
    // A slower one may have met what is being sent. Where nothing else is known, it still tells all older ones from it.
    const atPress = reading.then(async (late) => {
      if (isMarked && ahead === undefined) await write({ before: late });
      return late;
    });
    try {
      const result = await callWithTokenRetry(request);
      await write(null);
      before.renew();
      return result;
    } catch (failure) {
      const status = isLost(failure) ? undefined : getRefusal(failure)?.status;
      const looks =
        (status ?? 500) < 500 ? [] : [look(creation, ahead), atPress.then((late) => look(creation, late))];
      const [sinceWriting, sincePress] = await Promise.all(looks);
      const end = judgeOutcome(status, sinceWriting, sincePress);
      if (end !== 'unknown') await write(null);
      if (end !== 'arrived') throw toEnd(failure, end === 'unknown');
      before.renew();
      return sincePress as Result;
    }
  });
