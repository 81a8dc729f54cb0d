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
 * Each of them has three outcomes. The server has carried out the request, and the promise resolves. Or the server has
 * refused it, and the promise rejects with the request's error. Or the answer is lost, so that nobody knows the
 * outcome: then the promise rejects with `UnknownOutcomeError`.
 */

/** The answer to a request is lost. The server may have carried the request out or not. */
export class UnknownOutcomeError extends Error {
  override readonly name = 'UnknownEnd';

  constructor(cause: unknown) {
    super('Nobody knows whether the request was carried out.', { cause });
  }
}

/** The member who has sent the request has logged out meanwhile. The next user sees neither a result nor an error. */
export class MemberLeftError extends Error {
  override readonly name = 'MemberHasLeft';
}

/**
 * Nothing was sent, because an earlier request without an answer may have done the same. `found` is what the server has
 * received since then, if anything. If the user wants to send all the same, call `allow` and send again.
 */
export class PossibleDuplicateError<Result = unknown> extends Error {
  override readonly name = 'MayHaveArrived';

  constructor(
    readonly found: Result | undefined,
    readonly allow: () => unknown,
  ) {
    super('An earlier request may have been carried out.');
  }
}

/**
 * True if nobody knows whether the server has carried out the failed request: there was no answer, or a gateway has
 * reported that it got none from the server (502 and 504).
 */
function isAnswerLost(failure: unknown): boolean {
  const status = getRefusal(failure)?.status;
  if (status !== undefined) return status === 502 || status === 504;
  return !isProgrammingError(failure) && !(failure instanceof MemberLeftError);
}

/**
 * Reports a failed request to the error reporter, and returns the error for the caller: an `UnknownOutcomeError` if the
 * answer is lost, otherwise the error itself.
 */
function convertErrorAndReportIfNeeded(failure: unknown, isOutcomeUnknown = isAnswerLost(failure)): unknown {
  // Programming errors are reported by `describeFailure`, which shows them to the user.
  if (isProgrammingError(failure)) return failure;
  if (getRefusal(failure) || isOutcomeUnknown) reportFailure(failure);
  return isOutcomeUnknown ? new UnknownOutcomeError(failure) : failure;
}

/**
 * Runs `send`. If the member logs out before the end, the result is dropped, and the promise rejects with
 * `MemberLeftError`. A guest who signs in meanwhile counts as the same user.
 */
async function rejectIfMemberLeaves<Result>(
  send: (isSameUser: () => boolean) => Promise<Result>,
): Promise<Result> {
  const memberAtStart = getDraftOwner();
  const isSameUser = () => memberAtStart === null || memberAtStart === getDraftOwner();
  try {
    return await send(isSameUser);
  } finally {
    if (!isSameUser()) throw new MemberLeftError();
  }
}

/** Sends a request, and repeats it only if the server has refused an old token: see `callWithTokenRetry`. */
const sendWithTokenRetry = <Result>(request: () => Promise<Result>) =>
  rejectIfMemberLeaves(() => callWithTokenRetry(request));

/** For a request that must not be repeated automatically, such as an SMS. The user has to press the button again. */
export const sendWithoutRepeating = <Result>(request: () => Promise<Result>): Promise<Result> =>
  sendWithTokenRetry(request).catch((failure: unknown) =>
    Promise.reject(convertErrorAndReportIfNeeded(failure)),
  );

type Change<Result> = (isRepeated: boolean) => Promise<Result>;
type WasDone = (refusal: Refusal) => boolean | Promise<boolean>;

async function sendAgainIfAnswerIsLost<Result>(request: Change<Result>): Promise<Result> {
  try {
    return await sendWithTokenRetry(() => request(false));
  } catch (failure) {
    if (!isAnswerLost(failure)) throw failure;
    return sendWithTokenRetry(() => request(true));
  }
}

/** True if the server has refused a request only because an earlier one has done the same already. */
async function isRefusedBecauseDone(failure: unknown, wasDone: WasDone): Promise<boolean> {
  const refusal = getRefusal(failure);
  if (!refusal || refusal.status === 401) return false;
  try {
    return await wasDone(refusal);
  } catch {
    return false;
  }
}

/**
 * For a request that may be carried out twice, such as an edit or a deletion. If the answer is lost, the request is
 * sent once more. Some servers then refuse it, because the first request has already done the work. `wasDone`
 * recognises such a refusal, and the promise resolves with undefined.
 */
export function sendChange<Result>(request: Change<Result>): Promise<Result>;
export function sendChange<Result>(request: Change<Result>, wasDone: WasDone): Promise<Result | undefined>;
export function sendChange<Result>(request: Change<Result>, wasDone: WasDone = () => false) {
  return rejectIfMemberLeaves<Result | undefined>(async () => {
    try {
      return await sendAgainIfAnswerIsLost(request);
    } catch (failure) {
      if (await isRefusedBecauseDone(failure, wasDone)) return undefined;
      throw convertErrorAndReportIfNeeded(failure);
    }
  });
}

/** The `wasDone` of a deletion: the server no longer finds what the first request has deleted. */
export const isNotFound = ({ status }: Refusal) => status === 404;

/**
 * This mark is stored before a request is sent, and removed when the outcome is known. If the app still finds a mark
 * later, that request may have arrived. `before` is the baseline: what the server had before the request, if known.
 */
export type SentMark<Before = number> = { before?: Before };

/** Reads and writes the mark. A form stores its mark in the draft, so that the two are also discarded together. */
export type SentMarkStorage<Before = number> = {
  read: () => SentMark<Before> | null | undefined | Promise<SentMark<Before> | null | undefined>;
  write: (mark: SentMark<Before> | null) => unknown;
};

/** Creates a storage for the mark of something that has no draft. The mark gets its own storage key on the device. */
export function createDeviceMark<Before = number>(name: string): SentMarkStorage<Before> {
  const key = `mayHaveArrived/${getDraftOwner()}/${name}`;
  return {
    read: async () => JSON.parse((await storage.getItem(key)) ?? 'null'),
    write: (mark) => (mark ? storage.setItem(key, JSON.stringify(mark)) : storage.removeItem(key)),
  };
}

/**
 * Decides whether the server has created a record although the request for it has failed. `status` is that of the
 * server's answer, or undefined if the answer is lost. `newSinceWriting` is a new record that was found on the server
 * since the user began to write, `newSincePress` one since the user pressed the button. Null means that there is no new
 * record, undefined that nobody knows.
 */
export function judgeOutcome(status?: number, newSinceWriting?: unknown, newSincePress?: unknown) {
  if (status !== undefined && status < 500) return 'refused';
  if (newSincePress) return 'arrived';
  // The request has failed for certain if the server has answered with an error and has no new record. After a lost
  // answer, the request may still arrive. And a new record may come from this request, but also from another device.
  const hasFailed = status !== undefined && newSinceWriting === null;
  return hasFailed ? 'refused' : 'unknown';
}

type DuplicateSearch<Before, Result> = {
  /** Finds a record of the member that is newer than the baseline and could be the one that is being sent. */
  findNewer: (baseline: Before) => Promise<Result | undefined>;
  mark: SentMarkStorage<Before>;
  /** True if a duplicate does little harm. The user is then asked only if the search finds a record. */
  isDuplicateHarmless?: boolean;
};

type Creation<Before, Result> = DuplicateSearch<Before, Result> & {
  request: () => Promise<Result>;
  /** Reads what the server has before the request. */
  baseline: Pick<Baseline<Before>, 'getPrepared' | 'refresh'> & { read: () => Promise<Before | undefined> };
};

/**
 * Finds a record that the server has received since the baseline. Returns null if there is none, and undefined if the
 * search is not possible or has failed.
 */
async function findSince<Before, Result>(
  { findNewer }: Pick<DuplicateSearch<Before, Result>, 'findNewer'>,
  baseline: Before | undefined,
): Promise<Result | null | undefined> {
  // Without a baseline, an older record could be taken for the new one.
  if (baseline === undefined) return undefined;
  try {
    return (await findNewer(baseline)) ?? null;
  } catch (failure) {
    // The session has expired, and the login has opened. The caller gets this error instead of an unknown outcome.
    if (getRefusal(failure)?.status === 401) throw failure;
    if (isProgrammingError(failure)) reportFailure(failure);
    return undefined;
  }
}

/**
 * Rejects with `PossibleDuplicateError` if an earlier request may have created the same record already: its outcome is
 * unknown, so its mark is still stored. The user then decides whether to send again.
 */
export async function rejectPossibleDuplicate<Before, Result>({
  mark,
  ...search
}: DuplicateSearch<Before, Result>) {
  const earlierMark = await mark.read();
  if (!earlierMark) return;
  const found = (await findSince(search, earlierMark.before)) ?? undefined;
  if (found !== undefined || !search.isDuplicateHarmless)
    throw new PossibleDuplicateError(found, () => mark.write(null));
}

/**
 * Finds out whether a failed request has created its record, by a search on the server. `baseline` was read before the
 * request was sent. `baselineAtPress` is newer: it was requested when the user pressed the button, and the server may
 * have read it only after it had created the record.
 */
async function findOutcome<Before, Result>(
  failure: unknown,
  search: DuplicateSearch<Before, Result>,
  baseline: Before | undefined,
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

/** How long `sendOnce` waits for the baseline before it sends the request. In milliseconds. */
const BASELINE_TIMEOUT = 200;

/**
 * Sends a request for something that must not exist twice: a post, a comment, a purchase. If the answer is lost, this
 * looks for the new record on the server. To recognise it, this first reads a baseline: what the server has before the
 * request. If the outcome stays unknown, a stored mark remains, and the next call rejects with `PossibleDuplicateError`
 * instead of sending.
 */
export const sendOnce = <Before, Result>(creation: Creation<Before, Result>): Promise<Result> =>
  rejectIfMemberLeaves(async (isSameUser) => {
    const baselineTracker = creation.baseline;
    /** True while the mark is stored, because the outcome is not known yet. */
    let isMarked = false;
    const writeMark: SentMarkStorage<Before>['write'] = (mark) => {
      isMarked = mark !== null;
      // After a logout, the mark could end up in the next member's draft.
      return isSameUser() && creation.mark.write(mark);
    };
    await rejectPossibleDuplicate({ ...creation, mark: { ...creation.mark, write: writeMark } });

    // Read the baseline. If that takes too long, use the one that was read when the user began to write.
    const newBaseline = baselineTracker.read().catch(() => undefined);
    const timeout = new Promise<undefined>((resolve) => setTimeout(resolve, BASELINE_TIMEOUT));
    const baseline = (await Promise.race([newBaseline, timeout])) ?? baselineTracker.getPrepared();
    await writeMark({ before: baseline });
    // A baseline that arrives after the timeout may already include the new record. It is still better than none.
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
      if (outcome !== 'unknown') await writeMark(null);
      if (outcome !== 'arrived') throw convertErrorAndReportIfNeeded(failure, outcome === 'unknown');
      baselineTracker.refresh();
      return found as Result;
    }
  });
