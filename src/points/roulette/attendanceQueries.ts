import { queryOptions, useQuery } from '@tanstack/react-query';

import { MY_ATTENDANCE, MY_POINT, RUN_HISTORY } from '@/core/api/apiPaths';
import { queryClient, sameForEveryone, refetchAfterChange } from '@/core/api/query';
import { createRefusalError } from '@/core/api/requestFailure';
import { sendChange, sendOnPress } from '@/core/api/sending';
import { useRefreshOnFocus } from '@/core/navigation/useRefreshOnFocus';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';

import { fetchNow } from '../pointQueries';
import type { Attendance, AttendanceStatus } from '../types';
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

/** The last play that was sent. Its result decides what the next one costs. */
let lastPlay: Promise<unknown> | undefined;

/** Asks the server and not the cache: the member may have played on another device, or a new day may have begun. */
export async function fetchCurrentStatus() {
  await lastPlay;
  return fetchNow(STATUS);
}

/** `balance` is the member's balance before the play. */
export function playRoulette(balance: number | undefined): Promise<Win> {
  const win = sendOnPress(async () => readWin(await postMyRunPoint(), balance));
  lastPlay = win
    .catch(() => undefined)
    .then(() => void queryClient.invalidateQueries({ queryKey: [MY_POINT] }));
  return win;
}

/** Changes the cached status. */
function patchAttendance(getChanges: (attendance: Attendance) => Partial<Attendance>): void {
  queryClient.setQueryData(STATUS.queryKey, (status) => {
    const attendance = status?.attendance_info;
    return attendance && { ...status, attendance_info: { ...attendance, ...getChanges(attendance) } };
  });
}

/**
 * Marks the boost or the day's free play as used in the cached status. Without that, the screen would offer it again
 * until the status has been refetched.
 */
export const markPlayAsUsed = (isBoost: boolean) =>
  patchAttendance(({ is_today_done }) => ({ is_boost: false, is_today_done: is_today_done || !isBoost }));

/** Switches the daily reminder on or off, on the server and in the cached status. */
export async function saveReminder(push_agree: boolean): Promise<void> {
  await sendChange(async () => {
    const reply = await postPushKavrinRun({ push_agree });
    if (reply.data?.message !== 'OK') throw createRefusalError(reply);
  });
  patchAttendance(() => ({ push_agree }));
}

const hasReminderOn = (status?: AttendanceStatus) => Boolean(status?.attendance_info.push_agree);

export const isReminderOn = () => hasReminderOn(queryClient.getQueryData(STATUS.queryKey));
/** Follows the status that the screen loads, without a request of its own. */
export const useIsReminderOn = () => hasReminderOn(useQuery({ ...STATUS, enabled: false }).data);

export function refetchStatus(): void {
  void queryClient.refetchQueries({ queryKey: STATUS.queryKey, type: 'active' });
}

/**
 * Shows what has become of a play or of a switch of the reminder, also on a bad connection. If the session has expired,
 * the login is open now, and the screen refetches the status when that closes.
 */
export function refetchStatusWithRetries(): void {
  if (!getStore().getState().auth.isExpired) refetchAfterChange(STATUS);
}

export function refetchStatusAndWinners(): void {
  refetchStatus();
  void queryClient.refetchQueries({ queryKey: WINNERS.queryKey });
}

export function removeStatusAndWinners(): void {
  queryClient.removeQueries({ queryKey: STATUS.queryKey });
  queryClient.removeQueries({ queryKey: WINNERS.queryKey });
}
