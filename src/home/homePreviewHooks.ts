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

/** Loads the content of one section of the home screen. `data` is undefined during the load, and null if it failed. */
function useHomeSectionQuery<Data>(path: string, request: () => Promise<Data>) {
  const { data, error, isPending, refetch } = useQuery({
    queryKey: [path],
    queryFn: () => request(),
    // If the request doesn't say who the member is, the response is the same for everyone.
    ...(!needsMemberToken(path) && sameForEveryone),
  });
  const hasLoadFailed = error !== null && data === undefined;
  const hasServerRefused = error !== null && getRefusal(error) !== undefined;
  return {
    data: hasLoadFailed ? null : data,
    // If a refetch gets no answer, for example offline, that is no error: the section shows the earlier data.
    isError: hasLoadFailed || hasServerRefused,
    isLoading: isPending,
    refetch,
  };
}

/**
 * Loads the popular cars by body style. If that fails while the home screen is focused, a toast reports the failure.
 */
export function useFetchBodyTypesPreview() {
  const { data, isError } = useHomeSectionQuery(BODY_TYPE_PREVIEW, fetchBodyTypesPreview);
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
  useHomeSectionQuery(COMMUNITY_HOME_HOT, fetchHotPostPreviewList).data;

export const useFetchOwnerReviewPreViewList = () =>
  useHomeSectionQuery(COMMUNITY_HOME_REVIEW, fetchOwnerReviewPreview).data;

export const useFetchRecentlyReleaseDataList = () =>
  useHomeSectionQuery(CAR_NEW_RELEASE, fetchRecentlyRelease).data;

export const useFetchPopularRankPreviewList = () =>
  useHomeSectionQuery(POPULAR_RANK_PREVIEW, fetchPopularRankPreview).data;

export const useFetchKavrinNews = () => useHomeSectionQuery(KAVRIN_NEWS, fetchKavrinNews).data;

/** Loads the events. `data` is null if they could not be loaded. */
export function useFetchEventList() {
  const { data, isError, refetch, isLoading } = useHomeSectionQuery(EVENTS, fetchEvents);
  // If the server refuses a refetch, the earlier events may have ended. So they are not shown any longer.
  return { data: isError ? null : data, refetch, isLoading };
}
