import { queryOptions, useQuery } from '@tanstack/react-query';

import { MY_ATTENDANCE, MY_POINT, RUN_HISTORY } from '@/core/api/apiPaths';
import { queryClient, sameForEveryone, refetchAfterChange } from '@/core/api/query';
import { createRefusalError } from '@/core/api/requestFailure';
import { sendChange, sendOnPress } from '@/core/api/sending';
import { useRefreshOnFocus } from '@/core/navigation/useRefreshOnFocus';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';

import { readNow } from '../pointQueries';
import type { Attendance } from '../types';
import { fetchMyRun, fetchRunHistory, postMyRunPoint, postPushKavrinRun } from './attendanceApi';
import { readWin, type Win } from './playOutcome';

const STATUS = queryOptions({ queryKey: [MY_ATTENDANCE], queryFn: fetchMyRun, retry: false });
const WINNERS = queryOptions({
  queryKey: [RUN_HISTORY],
  ...sameForEveryone,
  queryFn: fetchRunHistory,
  retry: false,
});

export function useFetchMyRun() {
  const isLoggedIn = useIsLoggedIn();
  const { data, isLoading, isError, refetch } = useQuery({ ...STATUS, enabled: isLoggedIn });
  useRefreshOnFocus(refetch, isLoggedIn);
  return { attendance: data?.attendance_info, isLoading, hasFailed: isError && !data };
}

export function useFetchRunHistory() {
  const { data, isLoading } = useQuery(WINNERS);
  return { data, isLoading };
}

/** The last play that was sent. Until it has ended, nobody knows what the next one costs. */
let lastPlay: Promise<unknown> | undefined;

/** The status of now: the member may have played on another device, or a new day may have begun. */
export async function readStatus() {
  await lastPlay;
  return readNow(STATUS);
}

/** `balance` is that before the play. */
export function playRoulette(balance: number | undefined): Promise<Win> {
  const win = sendOnPress(async () => readWin(await postMyRunPoint(), balance));
  lastPlay = win
    .catch(() => undefined)
    .then(() => void queryClient.invalidateQueries({ queryKey: [MY_POINT] }));
  return win;
}

function noteAttendance(read: (before: Attendance) => Partial<Attendance>): void {
  queryClient.setQueryData(STATUS.queryKey, (before) => {
    const attendance = before?.attendance_info;
    return attendance && { ...before, attendance_info: { ...attendance, ...read(attendance) } };
  });
}

/** Until a slow reload has ended, the status would promise a free play that is gone. */
export const notePlay = (isBoost: boolean) =>
  noteAttendance(({ is_today_done }) => ({ is_boost: false, is_today_done: is_today_done || !isBoost }));

export async function switchPush(push_agree: boolean): Promise<void> {
  await sendChange(async () => {
    const reply = await postPushKavrinRun({ push_agree });
    if (reply.data?.message !== 'OK') throw createRefusalError(reply);
  });
  noteAttendance(() => ({ push_agree }));
}

export function refetchStatus(): void {
  void queryClient.refetchQueries({ queryKey: STATUS.queryKey, type: 'active' });
}

/** After a play or a switch. With an expired session the login is open, and everything loads again after it. */
export function showTrueStatus(): void {
  if (!getStore().getState().auth.isExpired) refetchAfterChange(STATUS);
}

export function refetchAttendance(): void {
  refetchStatus();
  void queryClient.refetchQueries({ queryKey: WINNERS.queryKey });
}

export function dropAttendance(): void {
  queryClient.removeQueries({ queryKey: STATUS.queryKey });
  queryClient.removeQueries({ queryKey: WINNERS.queryKey });
}
