import { EVENTS, MY_ATTENDANCE, MY_RUN, PUSH_KAVRIN_RUN, RUN_HISTORY, V7_2 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';

import { asValue } from '../pointApi';
import type { AttendanceStatus, RoulettePlayResult, RouletteWinner } from '../types';

// All four resolve with their failure. The client adds the member's token to every path of the events.

const pathOf = (name: string) => `${V7_2}/${EVENTS}/${name}`;

const read = <Data>(name: string) =>
  apiClient.get<MainApiEnvelope<Data> | null>(pathOf(name)).then(({ data }) => data, asValue);

const send = <Body>(name: string, body?: object) =>
  apiClient.post<Body | null>(pathOf(name), body).catch(asValue<MainApiEnvelope | null>);

export const fetchMyRun = () => read<AttendanceStatus>(MY_ATTENDANCE);

export const fetchRunHistory = () => read<{ found_point_history_list?: RouletteWinner[] }>(RUN_HISTORY);

export const postMyRunPoint = () => send<RoulettePlayResult>(MY_RUN);

export const postPushKavrinRun = (body: { push_agree: boolean }) =>
  send<MainApiEnvelope>(PUSH_KAVRIN_RUN, { ...body });
