import { useMutation, useQuery } from '@tanstack/react-query';

import { MY_ATTENDANCE, MY_POINT, RUN_HISTORY } from '@/core/api/apiPaths';
import type { MainApiEnvelope } from '@/core/api/http';
import { queryClient, sameForEveryone } from '@/core/api/query';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';

import { nowOrNever } from '../pointQueries';
import type { AttendanceStatus } from '../types';
import { fetchMyRun, fetchRunHistory, postMyRunPoint, postPushKavrinRun } from './attendanceApi';

const STATUS = { queryKey: [MY_ATTENDANCE] };
const WINNERS = { queryKey: [RUN_HISTORY] };

export function useFetchMyRun() {
  const isLoggedIn = useIsLoggedIn();
  const { data, isLoading, isRefetching } = useQuery({ ...STATUS, queryFn: fetchMyRun, enabled: isLoggedIn });
  return { data: (isLoggedIn && data?.data) || undefined, isLoading, isRefetching };
}

export function useFetchRunHistory() {
  const { data, isLoading, isRefetching } = useQuery({
    ...WINNERS,
    ...sameForEveryone,
    queryFn: fetchRunHistory,
  });
  return { data: data?.data, isLoading, isRefetching };
}

export function useMutateRun() {
  const { mutate, isPending } = useMutation({
    mutationFn: postMyRunPoint,
    // The wallet or the store may lie below the roulette.
    onSuccess: () => void queryClient.invalidateQueries({ queryKey: [MY_POINT] }),
    ...nowOrNever,
  });
  return { mutate, isLoading: isPending };
}

export const useMutatePush = () => useMutation({ mutationFn: postPushKavrinRun, ...nowOrNever });

export const refetchStatus = () => void queryClient.refetchQueries(STATUS);

export function refetchAttendance(): void {
  refetchStatus();
  void queryClient.refetchQueries(WINNERS);
}

export function dropAttendance(): void {
  queryClient.removeQueries(STATUS);
  queryClient.removeQueries(WINNERS);
}

/** Until a slow reload has ended, the status would promise a free play, and the next tap pay unasked. */
export function notePlay({ isBoost, myCurrentPoint }: { isBoost: boolean; myCurrentPoint?: number }): void {
  queryClient.setQueryData<MainApiEnvelope<AttendanceStatus> | null>(STATUS.queryKey, (reply) => {
    const before = reply?.data?.attendance_info;
    if (!before || myCurrentPoint === undefined) return undefined;
    const attendance_info = { ...before, is_boost: false, is_today_done: before.is_today_done || !isBoost };
    return { ...reply, data: { attendance_info, wallet: { balance: myCurrentPoint } } };
  });
}
