import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';

import {
  BODY_TYPE_PREVIEW,
  CAR_NEW_RELEASE,
  COMMUNITY_HOME_HOT,
  COMMUNITY_HOME_REVIEW,
  EVENTS,
  KAVRIN_NEWS,
  POPULAR_RANK_PREVIEW,
} from '@/core/api/apiPaths';
import { needsMemberToken } from '@/core/api/http';
import { sameForEveryone } from '@/core/api/query';
import { getRefusal } from '@/core/api/requestFailure';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { Toast } from '@/ui/overlays/Toast';

import {
  fetchBodyTypesPreview,
  fetchEvents,
  fetchHotPostPreviewList,
  fetchKavrinNews,
  fetchOwnerReviewPreview,
  fetchPopularRankPreview,
  fetchRecentlyRelease,
} from './recommendApi';

/** Loads the data of one home section. `data` is undefined while they load, and null if they could not be loaded. */
function usePreviewQuery<Data>(path: string, request: () => Promise<Data>) {
  const { data, error, isPending, refetch } = useQuery({
    queryKey: [path],
    queryFn: () => request(),
    ...(!needsMemberToken(path) && sameForEveryone),
  });
  const hasLoadFailed = error !== null && data === undefined;
  const hasServerRefused = error !== null && getRefusal(error) !== undefined;
  return {
    data: hasLoadFailed ? null : data,
    // A refetch without any answer, for example offline, is no error: the section still has the earlier data.
    isError: hasLoadFailed || hasServerRefused,
    isLoading: isPending,
    refetch,
  };
}

/**
 * Loads the popular cars by body style. If that fails while the home screen is focused, a toast reports the failure.
 */
export function useFetchBodyTypesPreview() {
  const { data, isError } = usePreviewQuery(BODY_TYPE_PREVIEW, fetchBodyTypesPreview);
  const isFocused = useIsScreenFocused();
  const showErrorToast = useEffectEvent(() => {
    if (isFocused) Toast.show('서버 에러');
  });
  useEffect(() => {
    if (isError) showErrorToast();
  }, [isError]);
  return data;
}

export const useFetchHotPostPreviewList = () =>
  usePreviewQuery(COMMUNITY_HOME_HOT, fetchHotPostPreviewList).data;

export const useFetchOwnerReviewPreViewList = () =>
  usePreviewQuery(COMMUNITY_HOME_REVIEW, fetchOwnerReviewPreview).data;

export const useFetchRecentlyReleaseDataList = () =>
  usePreviewQuery(CAR_NEW_RELEASE, fetchRecentlyRelease).data;

export const useFetchPopularRankPreviewList = () =>
  usePreviewQuery(POPULAR_RANK_PREVIEW, fetchPopularRankPreview).data;

export const useFetchKavrinNews = () => usePreviewQuery(KAVRIN_NEWS, fetchKavrinNews).data;

/** Loads the events. `data` is null if they could not be loaded. */
export function useFetchEventList() {
  const { data, isError, refetch, isLoading } = usePreviewQuery(EVENTS, fetchEvents);
  // If the server refuses a refetch, the earlier events may have ended. So they are not shown any longer.
  return { data: isError ? null : data, refetch, isLoading };
}
