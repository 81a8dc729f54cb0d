import { getRefusal, refusedBy, type Refusal } from '@/core/api/requestFailure';

import { findNewRows } from '../historyRows';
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

/** What the app knows to say of a refusal. */
export const explainRefusal = ({ status, data }: Refusal): string | undefined =>
  REFUSALS.get(Number(data?.error_code)) ??
  (status === TRY_LATER ? '잠시후에 다시 참여해주세요.' : undefined);

export const isTooFewPoints = (failure: unknown) =>
  Number(getRefusal(failure)?.data?.error_code) === TOO_FEW_POINTS;

type Reply = Awaited<ReturnType<typeof postMyRunPoint>>;

/** Throws when there is no prize. A refusal may come with any status, and so is an "OK" that names no prize. */
export function readWin(reply: Reply, balance?: number): Win {
  const { message, error_code, data } = reply.data ?? {};
  const point = Number(data?.point_info?.amount);
  if (!(point > 0)) {
    throw message === 'OK' || error_code
      ? refusedBy(reply)
      : new Error('The reply tells nothing of the play.');
  }
  const cost = data?.roulette_info?.is_first ? 0 : PLAY_COST;
  const myCurrentPoint = typeof balance === 'number' ? balance - cost + point : undefined;
  return { point, isBoost: data?.point_info?.point_mode === 'BOOST', myCurrentPoint };
}

/** Free plays leave their mark in the attendance: the day is counted, or the boost is gone. */
const isFreePlayUsed = (before: Attendance, now: Attendance) =>
  before.is_boost ? !now.is_boost : now.acc_count > before.acc_count;

/**
 * The prize of a play whose answer was lost, as the member's account tells it. Nothing when it was not played. Other
 * points may have come and gone since: a prize is booked next to the cost of its play, or first after the free one.
 */
export function findWin(before: Account, now: Account): Win | undefined {
  const { attendance, rows } = before;
  if (!rows) return undefined;
  if (!now.rows || !now.attendance) throw new Error('The account could not be read.');
  const amounts = findNewRows(rows, now.rows)
    .map(({ value }) => Number(value.replace(/[^\d-]/g, '')))
    .reverse();
  const isPaid = !attendance || !isFree(attendance);
  const place = isPaid ? amounts.indexOf(-PLAY_COST) : -1;
  const isPlayed = isPaid ? place >= 0 : isFreePlayUsed(attendance, now.attendance);
  const point = [amounts[place + 1], amounts[place - 1]].find((amount = 0) => amount > 0);
  if (!isPlayed || !point) return undefined;
  return { point, isBoost: Boolean(attendance?.is_boost), myCurrentPoint: now.balance };
}
