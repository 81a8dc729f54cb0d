import axios from 'axios';

import { callWithTokenRetry } from '@/core/session/callWithRetry';
import { getDraftOwner } from '@/core/session/watchMember';
import { storage } from '@/core/state/storage';

import type { Baseline } from './ownRecords';
import { isProgrammingError, reportFailure } from './reportFailure';
import { getRefusal, type Refusal } from './requestFailure';

/**
 * Functions for requests that change something on a server:
 *
 * - `sendChange` is for edits and deletions. They may be carried out twice, so a request without an answer is repeated.
 * - `sendOnce` is for posts, comments and purchases, which must not exist twice. If the answer is lost, it looks on the
 *   server for the new record.
 * - `sendWithoutRepeating` is for requests that would disturb the user if they were repeated, such as an SMS.
 *
 * Each of them has three outcomes:
 *
 * - The server has carried out the request. The promise resolves.
 * - The server has refused the request. The promise rejects with the request's error.
 * - The answer is lost, so that nobody knows the outcome. The promise rejects with `UnknownOutcomeError`.
 */

/** The answer to a request is lost. The server may have carried the request out or not. */
export class UnknownOutcomeError extends Error {
  override readonly name = 'UnknownEnd';

  constructor(cause: unknown) {
    super('Nobody knows whether the request was carried out.', { cause });
  }
}

/** The member has logged out during the request. The next user must see neither its result nor an error. */
export class MemberLeftError extends Error {
  override readonly name = 'MemberHasLeft';
}

/** The request was not sent. An earlier request got no answer, and may have created the same record already. */
export class PossibleDuplicateError<Result = unknown> extends Error {
  override readonly name = 'MayHaveArrived';

  constructor(
    /** A record that the server has received since the earlier request. */
    readonly found: Result | undefined,
    /** If the user wants to send again anyway, call this first. It forgets the earlier request. */
    readonly allow: () => unknown,
  ) {
    super('An earlier request may have been carried out.');
  }
}

/** True if nobody knows whether the server has carried out the failed request. */
function isAnswerLost(failure: unknown): boolean {
  if (isProgrammingError(failure) || failure instanceof MemberLeftError) return false;
  const status = getRefusal(failure)?.status;
  // With 502 and 504, a gateway reports that it got no answer from the server.
  return status === undefined || status === 502 || status === 504;
}

/** Reports a failed request, and returns the error for the caller: `UnknownOutcomeError` if the answer is lost. */
function reportAndConvertError(failure: unknown, isOutcomeUnknown = isAnswerLost(failure)): unknown {
  // Don't report programming errors here: `describeFailure` does that when it shows them to the user.
  if (isProgrammingError(failure)) return failure;
  const isRefused = getRefusal(failure) !== undefined;
  // The only other error is `MemberLeftError`. It is no fault, so it isn't reported.
  if (isRefused || isOutcomeUnknown) reportFailure(failure);
  return isOutcomeUnknown ? new UnknownOutcomeError(failure) : failure;
}

/** Runs `send`, but rejects with `MemberLeftError` if the member logs out before the end. */
async function rejectIfMemberLeaves<Result>(
  send: (isSameUser: () => boolean) => Promise<Result>,
): Promise<Result> {
  const memberAtStart = getDraftOwner();
  const wasGuest = memberAtStart === null;
  // A guest who signs in meanwhile is still the same user.
  const isSameUser = () => wasGuest || memberAtStart === getDraftOwner();
  try {
    return await send(isSameUser);
  } finally {
    // An error in `finally` replaces the result or the error of `send`.
    if (!isSameUser()) throw new MemberLeftError();
  }
}

/** Sends a request, and repeats it only if the server has refused an old token: see `callWithTokenRetry`. */
const sendWithTokenRetry = <Result>(request: () => Promise<Result>) =>
  rejectIfMemberLeaves(() => callWithTokenRetry(request));

/** For a request that must not be repeated automatically, such as an SMS. The user has to press the button again. */
export const sendWithoutRepeating = <Result>(request: () => Promise<Result>): Promise<Result> =>
  sendWithTokenRetry(request).catch((failure: unknown) => Promise.reject(reportAndConvertError(failure)));

type Change<Result> = (isRepeated: boolean) => Promise<Result>;
/**
 * Gets the server's answer to a failed request. Returns true if an earlier attempt has made the change already.
 * `mayBeRepeated` is true if the same request was sent before, and its outcome is unknown.
 */
type WasDone = (refusal: Refusal, mayBeRepeated: boolean) => boolean | Promise<boolean>;

/** Returns what a failed request has asked for, such as "delete v7/community/13/1132". */
function describeRequest(failure: unknown): string | undefined {
  if (!axios.isAxiosError(failure) || !failure.config) return undefined;
  return `${failure.config.method} ${failure.config.url}`;
}

/** The last change that the server may have made although its request has failed. Stays known until the next press. */
let unconfirmedChange: string | undefined;

/** Sends a change. If the request fails without a refusal, this notes it in `unconfirmedChange`. */
async function sendAndNote<Result>(request: () => Promise<Result>): Promise<Result> {
  try {
    return await sendWithTokenRetry(request);
  } catch (failure) {
    const { status = 500 } = getRefusal(failure) ?? {};
    // An error of the server may also come after it has made the change.
    if (status >= 500) unconfirmedChange = describeRequest(failure);
    throw failure;
  }
}

async function sendAgainIfAnswerIsLost<Result>(request: Change<Result>): Promise<Result> {
  try {
    return await sendAndNote(() => request(/* isRepeated */ false));
  } catch (failure) {
    if (!isAnswerLost(failure)) throw failure;
    return sendAndNote(() => request(/* isRepeated */ true));
  }
}

async function isRefusedBecauseDone(failure: unknown, wasDone: WasDone): Promise<boolean> {
  const refusal = getRefusal(failure);
  // A 401 only says that the session has expired.
  if (!refusal || refusal.status === 401) return false;
  const change = describeRequest(failure);
  const mayBeRepeated = change !== undefined && change === unconfirmedChange;
  try {
    return await wasDone(refusal, mayBeRepeated);
  } catch {
    return false;
  }
}

/**
 * For a request that may be carried out twice, such as an edit or a deletion. If the answer is lost, the request is
 * sent once more.
 */
export function sendChange<Result>(request: Change<Result>): Promise<Result>;
export function sendChange<Result>(request: Change<Result>, wasDone: WasDone): Promise<Result | undefined>;
export function sendChange<Result>(request: Change<Result>, wasDone: WasDone = () => false) {
  return rejectIfMemberLeaves<Result | undefined>(async () => {
    try {
      return await sendAgainIfAnswerIsLost(request);
    } catch (failure) {
      // The first attempt has made the change. Its result is unknown, because the answer was lost.
      if (await isRefusedBecauseDone(failure, wasDone)) return undefined;
      throw reportAndConvertError(failure);
    }
  });
}

/**
 * For the `wasDone` of `sendChange`, in a deletion. The server can't find the record, so an earlier request has deleted it.
 * If there was no such request, the 404 is a refusal like any other.
 */
export const wasDeletedBefore = ({ status }: Refusal, mayBeRepeated: boolean) =>
  mayBeRepeated && status === 404;

/**
 * A note on the device that a request was sent, and that its outcome is still unknown. If the app finds such a mark
 * before the next request, the earlier request may have created the same record already.
 */
export type SentMark<Before = number> = {
  /** The state of the server before the request, such as the ID of the member's latest comment. */
  before?: Before;
};

/** Reads and writes a `SentMark`. A form with a draft discards the mark together with the draft. */
export type SentMarkStorage<Before = number> = {
  read: () => SentMark<Before> | null | undefined | Promise<SentMark<Before> | null | undefined>;
  write: (mark: SentMark<Before> | null) => unknown;
};

/** Returns the storage for a `SentMark` on this device. Each member has a separate mark for each `name`. */
export function createDeviceMark<Before = number>(name: string): SentMarkStorage<Before> {
  const key = `mayHaveArrived/${getDraftOwner()}/${name}`;
  return {
    read: async () => JSON.parse((await storage.getItem(key)) ?? 'null'),
    write: (mark) => (mark ? storage.setItem(key, JSON.stringify(mark)) : storage.removeItem(key)),
  };
}

/** Decides whether the server has created a record although the request for it has failed. */
export function judgeOutcome(
  /** The status of the server's answer. Undefined if the answer is lost. */
  status?: number,
  /** A record that was created after the user began to write. Null: there is none. Undefined: nobody knows. */
  newSinceWriting?: unknown,
  /** A record that was created after the user pressed the button. Null: there is none. Undefined: nobody knows. */
  newSincePress?: unknown,
) {
  if (status !== undefined && status < 500) return 'refused';
  if (newSincePress) return 'arrived';
  // `newSinceWriting` itself proves nothing, because the user may have created that record on another device. But
  // if there is no new record at all, the request has created none.
  const hasNoNewRecord = newSinceWriting === null;
  // Without an answer, the server may still receive the request later.
  const hasServerAnswered = status !== undefined;
  return hasServerAnswered && hasNoNewRecord ? 'refused' : 'unknown';
}

type DuplicateSearch<Before, Result> = {
  /** Finds a record that the member has created since the baseline was read, and that looks like the one being sent. */
  findNewer: (baseline: Before) => Promise<Result | undefined>;
  mark: SentMarkStorage<Before>;
  /** True if a duplicate does little harm. The user is then asked only if the search finds a record. */
  isDuplicateHarmless?: boolean;
};

type Creation<Before, Result> = DuplicateSearch<Before, Result> & {
  request: () => Promise<Result>;
  /** Fetches what the server has before the request, such as the ID of the member's latest comment. */
  baseline: Pick<Baseline<Before>, 'getPrepared' | 'refresh'> & { read: () => Promise<Before | undefined> };
};

/**
 * Finds a record that was created after the baseline was read. The baseline says what the server had at that time, such
 * as the ID of the member's latest comment. Returns null if there is no new record, and undefined if nobody knows.
 */
async function findSince<Before, Result>(
  { findNewer }: Pick<DuplicateSearch<Before, Result>, 'findNewer'>,
  baseline: Before | undefined,
): Promise<Result | null | undefined> {
  // Without a baseline, nobody can tell a new record from an older one.
  if (baseline === undefined) return undefined;
  try {
    return (await findNewer(baseline)) ?? null;
  } catch (failure) {
    // The session has expired. The user sees the login, and needs no message about an unknown outcome.
    if (getRefusal(failure)?.status === 401) throw failure;
    if (isProgrammingError(failure)) reportFailure(failure);
    return undefined;
  }
}

/**
 * Rejects with `PossibleDuplicateError` if an earlier request may have created the same record already. The user then
 * decides whether to send again.
 */
export async function rejectPossibleDuplicate<Before, Result>({
  mark,
  ...search
}: DuplicateSearch<Before, Result>) {
  const earlierMark = await mark.read();
  if (!earlierMark) return; // The outcome of the earlier request is known, or there was none.
  const found = (await findSince(search, earlierMark.before)) ?? undefined;
  if (found !== undefined || !search.isDuplicateHarmless)
    throw new PossibleDuplicateError(found, () => mark.write(null));
}

/** Finds out whether a failed request has created its record on the server nevertheless. */
async function findOutcome<Before, Result>(
  failure: unknown,
  search: DuplicateSearch<Before, Result>,
  /** What the server had before the request was sent. */
  baseline: Before | undefined,
  /** What the server had when the user pressed the button. If this came late, it may include the new record. */
  baselineAtPress: Promise<Before | undefined>,
) {
  const status = isAnswerLost(failure) ? undefined : getRefusal(failure)?.status;
  const isRefusal = status !== undefined && status < 500;
  if (isRefusal) return { outcome: judgeOutcome(status) };
  const [newSinceWriting, newSincePress] = await Promise.all([
    findSince(search, baseline),
    baselineAtPress.then((atPress) => findSince(search, atPress)),
  ]);
  return { outcome: judgeOutcome(status, newSinceWriting, newSincePress), found: newSincePress };
}

/** How long `sendOnce` waits for the newest baseline (what the server has now) before it sends. In milliseconds. */
const BASELINE_TIMEOUT = 200;

/**
 * Sends a request for something that must not exist twice: a post, a comment, a purchase. If the answer is lost, this
 * looks on the server for a record that the member didn't have before. To know what the member had, the app reads the
 * member's own records three times. It needs all three readings:
 *
 * - `prepare`, when the user begins to write. If the connection fails later, only this reading is in time.
 * - `read`, when the user presses the button. The user may have sent another text from another device since `prepare`.
 *   Without this reading, the app would take the other text for the new one, and say that a lost text was published.
 * - `refresh`, after the request has succeeded. It replaces `prepare` for the next text on the same screen. Without it,
 *   the app would take the record that was just created for a duplicate of the next text, and ask for no reason.
 */
export const sendOnce = <Before, Result>(creation: Creation<Before, Result>): Promise<Result> =>
  rejectIfMemberLeaves(async (isSameUser) => {
    const baselineTracker = creation.baseline;
    /** True from the moment before the request is sent until its outcome is known. */
    let isMarked = false;
    const writeMark: SentMarkStorage<Before>['write'] = (mark) => {
      isMarked = mark !== null;
      // After a logout, the mark could end up in the next member's draft.
      return isSameUser() ? creation.mark.write(mark) : undefined;
    };
    await rejectPossibleDuplicate({ ...creation, mark: { ...creation.mark, write: writeMark } });

    // The baseline is what the server has before the request. With it, the new record can be recognised later.
    // If reading it takes too long, use the one that was read when the user began to write.
    const newBaseline = baselineTracker.read().catch(() => undefined);
    const timeout = new Promise<undefined>((resolve) => setTimeout(resolve, BASELINE_TIMEOUT));
    const baseline = (await Promise.race([newBaseline, timeout])) ?? baselineTracker.getPrepared();
    await writeMark({ before: baseline });
    // If there is no baseline yet, store the late one. It may already include the new record, but is better than none.
    const baselineAtPress = newBaseline.then(async (atPress) => {
      if (isMarked && baseline === undefined) await writeMark({ before: atPress });
      return atPress;
    });

    try {
      const result = await callWithTokenRetry(creation.request);
      await writeMark(null);
      baselineTracker.refresh();
      return result;
    } catch (failure) {
      const { outcome, found } = await findOutcome(failure, creation, baseline, baselineAtPress);
      // If the outcome is unknown, the mark remains, and the next call rejects with `PossibleDuplicateError`.
      if (outcome !== 'unknown') await writeMark(null);
      if (outcome !== 'arrived') throw reportAndConvertError(failure, outcome === 'unknown');
      baselineTracker.refresh();
      return found as Result;
    }
  });
