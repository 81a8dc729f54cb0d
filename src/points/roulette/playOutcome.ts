import { getRefusal, type Refusal } from '@/core/api/requestFailure';

import type { Attendance } from '../types';
import type { postMyRunPoint } from './attendanceApi';
import type { Account } from './attendanceQueries';
import { CHECK_LOGIN } from './rouletteNotices';

/** What every play but the day's first costs, in points. */
export const PLAY_COST = 100;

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

export const isFree = (attendance: Attendance | undefined) =>
  Boolean(attendance && (attendance.is_boost || !attendance.is_today_done));

export type Outcome =
  | { kind: 'won'; win: Win }
  | { kind: 'refused'; message: string }
  | { kind: 'tooFewPoints' }
  | { kind: 'unknown' };

type Reply = Awaited<ReturnType<typeof postMyRunPoint>>;

/** The server refuses a play with any status, 200 among them. */
function readRefusal(reply: Reply | Refusal | undefined): Outcome {
  const code = Number(reply?.data?.error_code);
  const message = REFUSALS.get(code);
  if (message) return { kind: 'refused', message };
  if (code === TOO_FEW_POINTS) return { kind: 'tooFewPoints' };
  if (reply?.status === TRY_LATER) return { kind: 'refused', message: '잠시후에 다시 참여해주세요.' };
  return { kind: 'unknown' };
}

export function readPlayOutcome(reply: Reply, balance?: number): Outcome {
  if (reply.data?.message !== 'OK') return readRefusal(reply);
  const { point_info, roulette_info } = reply.data.data ?? {};
  const point = Number(point_info?.amount);
  if (!(point > 0)) return { kind: 'unknown' };
  const cost = roulette_info?.is_first ? 0 : PLAY_COST;
  const myCurrentPoint = typeof balance === 'number' ? balance - cost + point : undefined;
  return { kind: 'won', win: { point, isBoost: point_info?.point_mode === 'BOOST', myCurrentPoint } };
}

export const readPlayFailure = (failure: unknown) => readRefusal(getRefusal(failure));

/** The prize of a play whose reply was lost, as the member's account tells it. Nothing when it was not played. */
export function findWin(before: Account, now: Account): Win | undefined {
  if (before.balance === undefined || now.balance === undefined) return undefined;
  const wasFree = isFree(before.attendance);
  const gain = now.balance - before.balance;
  const turnsOf = ({ attendance }: Account) => [attendance?.is_boost, attendance?.is_today_done].join();
  const isPlayed = wasFree ? now.attendance && turnsOf(now) !== turnsOf(before) : gain !== 0;
  const point = gain + (wasFree ? 0 : PLAY_COST);
  if (!isPlayed || point <= 0) return undefined;
  return { point, isBoost: Boolean(before.attendance?.is_boost), myCurrentPoint: now.balance };
}
