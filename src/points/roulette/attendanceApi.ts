/*
 * Sends the roulette's requests to the event paths that `pathOf` builds. The reads go through
 * `getData`, while the posts return the reply of `apiClient`, whose message and error code the
 * callers examine.
 */
import { EVENTS, MY_ATTENDANCE, MY_RUN, PUSH_KAVRIN_RUN, RUN_HISTORY, V7_2 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getData } from '@/core/api/requests';

import type { AttendanceStatus, RoulettePlayResult, RouletteWinner } from '../types';

// `apiClient` adds the member's token to every path below `events`.

const pathOf = (name: string) => `${V7_2}/${EVENTS}/${name}`;

export async function fetchMyRun(): Promise<AttendanceStatus> {
  const status = await getData<AttendanceStatus | null>(pathOf(MY_ATTENDANCE));
  // Without attendance the query fails, so code that reads the cached status can rely on
  // `attendance_info`.
  if (!status?.attendance_info) throw new Error('The reply has no attendance.');
  return status;
}

export const fetchRunHistory = () =>
  getData<{ found_point_history_list?: RouletteWinner[] } | null>(pathOf(RUN_HISTORY));

export const postMyRunPoint = () => apiClient.post<RoulettePlayResult | null>(pathOf(MY_RUN));

export const postPushKavrinRun = (body: { push_agree: boolean }) =>
  apiClient.post<MainApiEnvelope | null>(pathOf(PUSH_KAVRIN_RUN), { ...body });
