import { createRefusalError, type Refusal } from '@/core/api/requestFailure';
import { UnknownEnd } from '@/core/api/sending';
import { describeFailure } from '@/ui/overlays/showFailure';

import type { Attendance } from '../types';
import type { postMyRunPoint } from './attendanceApi';
import { CHECK_LOGIN } from './rouletteNotices';

/** What every play but the day's first costs, in points. */
export const PLAY_COST = 100;

export const TRY_AGAIN = '다시 한번 시도해주세요.';
const IN_HISTORY = '룰렛 결과를 받지 못했습니다.\n포인트 내역에서 확인해 주세요.';

const TOO_FEW_POINTS = 203;
const TRY_LATER = 304;
const REFUSALS = new Map([
  [113, CHECK_LOGIN],
  [410, '오늘의 무료 참여기회가 끝났습니다.'],
]);

export type Win = {
  point: number;
  isBoost: boolean;
  /** The balance after the play. Absent when the one before it is not known. */
  myCurrentPoint?: number;
};

export const isFree = ({ is_boost, is_today_done }: Attendance) => is_boost || !is_today_done;

export const isTooFewPoints = ({ data }: Refusal) => Number(data?.error_code) === TOO_FEW_POINTS;

/** What the app knows to say of a refusal. */
export const explainRefusal = ({ status, data }: Refusal): string | undefined =>
  REFUSALS.get(Number(data?.error_code)) ??
  (status === TRY_LATER ? '잠시후에 다시 참여해주세요.' : undefined);

/** Another play may cost points, so nobody is asked to try again before the result of this one is known. */
export const describeFailedPlay = (failure: unknown) =>
  failure instanceof UnknownEnd
    ? IN_HISTORY
    : describeFailure(failure, (refusal) => explainRefusal(refusal) ?? TRY_AGAIN);

type Reply = Awaited<ReturnType<typeof postMyRunPoint>>;

/** Throws when there is no prize. A refusal may come with any status, and so is an "OK" that names no prize. */
export function readWin(reply: Reply, balance?: number): Win {
  const { message, error_code, data } = reply.data ?? {};
  const point = Number(data?.point_info?.amount);
  if (!(point > 0)) {
    throw message === 'OK' || error_code
      ? createRefusalError(reply)
      : new Error('The reply tells nothing of the play.');
  }
  const cost = data?.roulette_info?.is_first ? 0 : PLAY_COST;
  const myCurrentPoint = typeof balance === 'number' ? balance - cost + point : undefined;
  return { point, isBoost: data?.point_info?.point_mode === 'BOOST', myCurrentPoint };
}
