import { isYes } from '@/core/api/isYes';
import { createRefusalError, type Refusal } from '@/core/api/requestFailure';
import { UnknownOutcomeError } from '@/core/api/sending';
import { describeFailure } from '@/ui/overlays/showFailure';

import type { Attendance } from '../types';
import type { postMyRunPoint } from './attendanceApi';
import { CHECK_LOGIN } from './rouletteNotices';

/** What a play costs, in points. Only the day's first play and a boost are free. */
export const PLAY_COST = 100;

export const TRY_AGAIN = '다시 한번 시도해주세요.';
const LOOK_IN_HISTORY = '룰렛 결과를 받지 못했습니다.\n포인트 내역에서 확인해 주세요.';

/** An error code of the server. */
const TOO_FEW_POINTS = 203;
/** An HTTP status. */
const TRY_LATER = 304;
/** The texts for the user, by the server's error code. */
const TEXTS_BY_ERROR_CODE = new Map([
  [113, CHECK_LOGIN],
  [410, '오늘의 무료 참여기회가 끝났습니다.'],
]);

export type Win = {
  point: number;
  isBoost: boolean;
  /** The balance after the play. Undefined if the balance before it is unknown. */
  myCurrentPoint?: number;
};

export const isPlayFree = ({ is_boost, is_today_done }: Attendance) =>
  isYes(is_boost) || !isYes(is_today_done);

export const isTooFewPoints = ({ data }: Refusal) => Number(data?.error_code) === TOO_FEW_POINTS;

/** Returns the text for a refusal, or undefined if the app has none for its reason. */
export const explainRefusal = ({ status, data }: Refusal): string | undefined =>
  TEXTS_BY_ERROR_CODE.get(Number(data?.error_code)) ??
  (status === TRY_LATER ? '잠시후에 다시 참여해주세요.' : undefined);

/** Returns the text that tells the user why a play has failed. */
export function describeFailedPlay(failure: unknown) {
  // The play may have been successful, and another one could cost points. So don't ask the user to try again.
  if (failure instanceof UnknownOutcomeError) return LOOK_IN_HISTORY;
  return describeFailure(failure, (refusal) => explainRefusal(refusal) ?? TRY_AGAIN);
}

type Reply = Awaited<ReturnType<typeof postMyRunPoint>>;

/** Returns the error for a reply that contains no prize. */
function createPlayError(reply: Reply): Error {
  const { message, error_code } = reply.data ?? {};
  // The server has refused the play if it sends an error code, but also if it sends "OK" without a prize.
  const isRefusal = message === 'OK' || Boolean(error_code);
  return isRefusal ? createRefusalError(reply) : new Error('The reply tells nothing of the play.');
}

/** Reads the prize from the server's reply to a play. `balance` is the member's balance before the play. */
export function readPrize(reply: Reply, balance?: number): Win {
  const { message, data } = reply.data ?? {};
  const point = Number(data?.point_info?.amount);
  const hasPrize = message === 'OK' && point > 0;
  if (!hasPrize) throw createPlayError(reply);

  const wasFree = isYes(data?.roulette_info?.is_first);
  const cost = wasFree ? 0 : PLAY_COST;
  const myCurrentPoint = typeof balance === 'number' ? balance - cost + point : undefined;
  return { point, isBoost: data?.point_info?.point_mode === 'BOOST', myCurrentPoint };
}
