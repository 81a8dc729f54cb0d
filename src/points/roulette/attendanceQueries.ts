import { queryOptions, useQuery } from '@tanstack/react-query';

import { MY_ATTENDANCE, MY_POINT, RUN_HISTORY } from '@/core/api/apiPaths';
import { isYes } from '@/core/api/isYes';
import { queryClient, sameForEveryone, refetchAfterChange } from '@/core/api/query';
import { createRefusalError } from '@/core/api/requestFailure';
import { requireList } from '@/core/api/requests';
import { sendChange, sendWithoutRepeating } from '@/core/api/sending';
import { useRefreshOnFocus } from '@/core/navigation/useRefreshOnFocus';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';

import { fetchNow } from '../pointQueries';
import type { Attendance, AttendanceStatus } from '../types';
import { fetchMyRun, fetchRunHistory, postMyRunPoint, postPushKavrinRun } from './attendanceApi';
import { readPrize, type Win } from './playOutcome';

const STATUS = queryOptions({ queryKey: [MY_ATTENDANCE], queryFn: fetchMyRun, retry: false });
const WINNERS = queryOptions({
  queryKey: [RUN_HISTORY],
  ...sameForEveryone,
  queryFn: async () => requireList((await fetchRunHistory())?.found_point_history_list),
  retry: false,
});

/** Fetches the member's attendance. It says, for example, whether today's free play is still available. */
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

/** Resolves when the server has answered the last play, or when the play has failed. Never rejects. */
let lastPlay: Promise<unknown> | undefined;

/** Fetches the member's attendance and balance from the server, to find out what the next play costs. */
export async function fetchCurrentStatus() {
  await lastPlay; // Wait for a pending play, because it changes the attendance and the balance.
  return fetchNow(STATUS);
}

/** Sends a play to the server, and resolves with the prize. `balance` is the member's balance before the play. */
export function playRoulette(balance: number | undefined): Promise<Win> {
  const win = sendWithoutRepeating(async () => readPrize(await postMyRunPoint(), balance));
  const refetchBalance = () => void queryClient.invalidateQueries({ queryKey: [MY_POINT] });
  lastPlay = win.catch(() => undefined).then(refetchBalance);
  return win;
}

/** Changes the attendance in the cached status, without a request. */
function updateCachedAttendance(getChanges: (attendance: Attendance) => Partial<Attendance>): void {
  queryClient.setQueryData(STATUS.queryKey, (status) => {
    const attendance = status?.attendance_info;
    return attendance && { ...status, attendance_info: { ...attendance, ...getChanges(attendance) } };
  });
}

/** Updates the cached status after a play, so that the screen doesn't offer the same play again until the refetch. */
export const markPlayAsUsed = (isBoost: boolean) =>
  updateCachedAttendance(({ is_today_done }) => ({
    is_boost: false,
    // A boost doesn't use up today's free play.
    is_today_done: isYes(is_today_done) || !isBoost,
  }));

/** Switches the daily reminder on or off, on the server and in the cached status. */
export async function saveReminder(isOn: boolean): Promise<void> {
  await sendChange(async () => {
    const reply = await postPushKavrinRun({ push_agree: isOn });
    if (reply.data?.message !== 'OK') throw createRefusalError(reply);
  });
  updateCachedAttendance(() => ({ push_agree: isOn }));
}

const hasReminderOn = (status?: AttendanceStatus) => isYes(status?.attendance_info.push_agree);

export const isReminderOn = () => hasReminderOn(queryClient.getQueryData(STATUS.queryKey));
/** Like `isReminderOn`, for components. Sends no request. */
export const useIsReminderOn = () => hasReminderOn(useQuery({ ...STATUS, enabled: false }).data);

export function refetchStatus(): void {
  void queryClient.refetchQueries({ queryKey: STATUS.queryKey, type: 'active' });
}

/** Refetches the status after a play or a change of the reminder. On a bad connection, tries several times. */
export function refetchStatusWithRetries(): void {
  // If the session has expired, the login is open. The screen refetches the status when the login closes.
  const isLoginOpen = getStore().getState().auth.isExpired;
  if (!isLoginOpen) refetchAfterChange(STATUS);
}

export function refetchStatusAndWinners(): void {
  refetchStatus();
  void queryClient.refetchQueries({ queryKey: WINNERS.queryKey });
}

export function removeStatusAndWinners(): void {
  queryClient.removeQueries({ queryKey: STATUS.queryKey });
  queryClient.removeQueries({ queryKey: WINNERS.queryKey });
}
