import { queryOptions, useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';

import { MY_ATTENDANCE, RUN_HISTORY } from '@/core/api/apiPaths';
import { queryClient, sameForEveryone, showTrueState } from '@/core/api/query';
import { refusedBy } from '@/core/api/requestFailure';
import { sendChange } from '@/core/api/sending';
import { isServiceTimeKnown, toServiceTime } from '@/core/api/serviceTime';
import { useRefreshOnFocus } from '@/core/navigation/useRefreshOnFocus';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';

import { readNewestRows } from '../historyRows';
import { readBalance, readNow } from '../pointQueries';
import type { Attendance, PointHistoryItem } from '../types';
import { fetchMyRun, fetchRunHistory, postPushKavrinRun } from './attendanceApi';

const STATUS = queryOptions({ queryKey: [MY_ATTENDANCE], queryFn: fetchMyRun, retry: false });
const WINNERS = queryOptions({
  queryKey: [RUN_HISTORY],
  ...sameForEveryone,
  queryFn: fetchRunHistory,
  retry: false,
});

const HOUR = 60 * 60 * 1000;
const DAY = 24 * HOUR;

/** The service's days are those of Korea, by its own clock. */
const toKoreanTime = (deviceTime: number) => toServiceTime(deviceTime) + 9 * HOUR;
const dayOf = (deviceTime: number) => Math.floor(toKoreanTime(deviceTime) / DAY);

/** Within a day no free play comes back. */
export function isStatusOfToday(): boolean {
  const { dataUpdatedAt = 0 } = queryClient.getQueryState(STATUS.queryKey) ?? {};
  return isServiceTimeKnown() && dayOf(dataUpdatedAt) === dayOf(Date.now());
}

export function useFetchMyRun() {
  const isLoggedIn = useIsLoggedIn();
  const { data, isLoading, isError, refetch, dataUpdatedAt, errorUpdatedAt } = useQuery({
    ...STATUS,
    enabled: isLoggedIn,
  });
  useRefreshOnFocus(refetch, isLoggedIn);
  // Each reply tells the service's time anew.
  useEffect(() => {
    const untilMidnight = DAY - (toKoreanTime(Date.now()) % DAY);
    const timer = setTimeout(refetchStatus, untilMidnight + 1000);
    return () => clearTimeout(timer);
  }, [dataUpdatedAt, errorUpdatedAt]);
  return { attendance: data, isLoading, hasFailed: isError && !data };
}

export function useFetchRunHistory() {
  const { data, isLoading } = useQuery(WINNERS);
  return { data, isLoading };
}

export async function switchPush(push_agree: boolean): Promise<void> {
  await sendChange(async () => {
    const reply = await postPushKavrinRun({ push_agree });
    if (reply.data?.message !== 'OK') throw refusedBy(reply);
  });
  queryClient.setQueryData(STATUS.queryKey, (before) => before && { ...before, push_agree });
}

export function refetchStatus(): void {
  void queryClient.refetchQueries({ queryKey: STATUS.queryKey, type: 'active' });
}

/** After a play or a switch. With an expired session the login is open, and everything loads again after it. */
export function showTrueStatus(): void {
  if (!getStore().getState().auth.isExpired) showTrueState(STATUS);
}

export function refetchAttendance(): void {
  refetchStatus();
  void queryClient.refetchQueries({ queryKey: WINNERS.queryKey });
}

export function dropAttendance(): void {
  queryClient.removeQueries({ queryKey: STATUS.queryKey });
  queryClient.removeQueries({ queryKey: WINNERS.queryKey });
}

/** Until a slow reload has ended, the status would promise a free play that is gone. */
export function notePlay(isBoost: boolean): void {
  queryClient.setQueryData(
    STATUS.queryKey,
    (before) => before && { ...before, is_boost: false, is_today_done: before.is_today_done || !isBoost },
  );
}

/** What decides on the next play, and shows whether it was played. Absent is what is not known. */
export type Account = { attendance?: Attendance; balance?: number; rows?: PointHistoryItem[] };

const orNothing = () => undefined;

/** Asks the server now: the member may have played on another device, or a reply may have been lost. */
export async function readAccount(): Promise<Account> {
  const [attendance, balance, rows] = await Promise.all([
    readNow(STATUS).catch(orNothing),
    readBalance().catch(orNothing),
    readNewestRows().catch(orNothing),
  ]);
  return { attendance, balance, rows };
}
