import type { AxiosError } from 'axios';

import { EVENTS, MY_ATTENDANCE, MY_RUN, PUSH_KAVRIN_RUN, RUN_HISTORY, V7_2 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getData } from '@/core/api/requests';

import type { Attendance, AttendanceStatus, RoulettePlayResult, RouletteWinner } from '../types';

// The client adds the member's token to every path of the events.

const pathOf = (name: string) => `${V7_2}/${EVENTS}/${name}`;

/** Resolves with its failure, whose reply tells more than that it failed. */
const send = <Body>(name: string, body?: object) =>
  apiClient
    .post<Body | null>(pathOf(name), body)
    .catch((failure: unknown) => failure as AxiosError<MainApiEnvelope | null> & { data?: undefined });

export async function fetchMyRun(): Promise<Attendance> {
  const status = await getData<AttendanceStatus | null>(pathOf(MY_ATTENDANCE));
  if (!status?.attendance_info) throw new Error('The reply has no attendance.');
  return status.attendance_info;
}

export const fetchRunHistory = () =>
  getData<{ found_point_history_list?: RouletteWinner[] } | null>(pathOf(RUN_HISTORY));

export const postMyRunPoint = () => send<RoulettePlayResult>(MY_RUN);

export const postPushKavrinRun = (body: { push_agree: boolean }) =>
  send<MainApiEnvelope>(PUSH_KAVRIN_RUN, { ...body });
