import {
  keepPreviousData,
  useMutation,
  useQuery,
  useQueryClient,
  type QueryKey,
} from '@tanstack/react-query';

import {
  BUY_REQUEST_CHAT_NOTI_INFO,
  USER_COMMENTS,
  USER_COMMUNITY_NOTI_INFO,
  USER_CONTENTS,
  USER_LIKES,
  USER_NEWS_NOTI_INFO,
  USER_PROFILE_INFO,
} from '@/core/api/apiPaths';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';

import * as api from './myPageApi';
import type {
  ActivityPage,
  BuyRequestNotificationCount,
  CommunityNotificationPage,
  SystemNotificationPage,
  UserProfileSummary,
} from './types';

type Unverified<Record> = Partial<Record> | null | undefined;

export const isUserInfo = (value: Unverified<UserProfileSummary>) => Boolean(value?.id_user);

export const isCommunityNotification = (
  value: Unverified<CommunityNotificationPage>,
): value is CommunityNotificationPage => typeof value?.total_page_count === 'number';

export const isSystemNotification = (
  value: Unverified<SystemNotificationPage>,
): value is SystemNotificationPage => typeof value?.total_count === 'number';

const isBuyRequestNotification = (
  value: Unverified<BuyRequestNotificationCount>,
): value is BuyRequestNotificationCount => typeof value?.buy_request_notification === 'number';

/** Passes `isUserInfo`, so that the screens stand before the profile has come. It knows no numbers. */
const FALLBACK_PROFILE: Partial<UserProfileSummary> = {
  nick_name: '-',
  user_brand: [],
  badge: {},
  id_user: 1,
};

const NO_COUNTS: BuyRequestNotificationCount = { buy_request_notification: 0, chat_notification: 0 };

function useMemberQuery<Data>(queryKey: QueryKey, queryFn: () => Promise<Data>) {
  return useQuery({ queryKey, queryFn, enabled: useIsLoggedIn() });
}

/**
 * A page stays until the next one has come. Where its rows have all gone, the last one before it that has some stands in.
 * A reply of another kind is a failure.
 */
function usePageQuery<Data, Page extends Data>(
  queryKey: [path: string, page: number],
  request: (page: number) => Promise<Data>,
  isPage: (data: Data) => data is Page,
  rowsOf: (page: Page) => readonly unknown[] | undefined,
) {
  async function read(page: number): Promise<Page> {
    const data = await request(page);
    if (!isPage(data)) throw new Error('The reply is not what was asked for.');
    return page > 1 && rowsOf(data)?.length === 0 ? read(page - 1) : data;
  }
  return useQuery({
    queryKey,
    queryFn: () => read(queryKey[1]),
    enabled: useIsLoggedIn(),
    placeholderData: keepPreviousData,
  });
}

export function useFetchMyData(userId: number | null) {
  const { data, isLoading, isError, refetch, isRefetching } = useMemberQuery(
    [USER_PROFILE_INFO, userId],
    () => api.fetchMyPageData(userId),
  );
  const isMissing = isError && !data;
  return { data: data || FALLBACK_PROFILE, isMissing, isLoading, isError, refetch, isRefetching };
}

export function useFetchBuyRequestCount() {
  const { data, isLoading, isError, refetch } = useMemberQuery(
    [BUY_REQUEST_CHAT_NOTI_INFO],
    api.fetchBuyRequestChatNotification,
  );
  return { data: isBuyRequestNotification(data) ? data : NO_COUNTS, isLoading, isError, refetch };
}

export function useFetchCommunityNotification(page = 1) {
  const { data, isLoading, isError, refetch, isRefetching } = usePageQuery(
    [USER_COMMUNITY_NOTI_INFO, page],
    api.fetchMyPageCommunityNotiData,
    isCommunityNotification,
    ({ info }) => info,
  );
  return { data: data ?? {}, isLoading, isError, refetch, isRefetching };
}

export function useFetchSystemNotification(page: number) {
  const { data, isLoading, isError, refetch } = usePageQuery(
    [USER_NEWS_NOTI_INFO, page],
    api.fetchMyPageNewsData,
    isSystemNotification,
    ({ infos }) => infos,
  );
  return { data: data ?? {}, isLoading, isError, refetch };
}

/** Sends a read mark, and writes its reply into the cached page on which the item was tapped. */
function useMarkAsRead<Page, Reply>(
  queryKey: QueryKey,
  request: (id: number) => Promise<Reply>,
  mark: (page: Page, reply: Reply) => Page,
) {
  const client = useQueryClient();
  const { mutate } = useMutation({
    mutationFn: ({ id }: { id: number; queryKey: QueryKey }) => request(id),
    onSuccess: (reply, tapped) => {
      client.setQueryData<Page>(tapped.queryKey, (page) => page && mark(page, reply));
      // A reload from before the tap would take the mark away.
      if (client.isFetching(tapped) > 0) void client.refetchQueries(tapped);
    },
    // It may be marked all the same.
    onError: (_, tapped) => void client.invalidateQueries({ queryKey: tapped.queryKey }),
  });
  return (id: number) => mutate({ id, queryKey });
}

export const useMutateCommunityNotificationRead = (page: number) =>
  useMarkAsRead(
    [USER_COMMUNITY_NOTI_INFO, page],
    api.fetchMyPagePostReadRequest,
    (cached: CommunityNotificationPage, reply) => ({
      ...cached,
      info: cached.info.map((item) =>
        item.id_notification === reply?.data?.id_notification ? { ...item, opend: 1 as const } : item,
      ),
    }),
  );

export const useMutateNotificationRead = (page: number) =>
  useMarkAsRead(
    [USER_NEWS_NOTI_INFO, page],
    api.requestMyPagePostReadRequest,
    (cached: SystemNotificationPage, reply) => ({
      ...cached,
      infos: cached.infos.map((item) =>
        item.id_noti === reply?.data?.id_noti ? { ...item, is_read: 1 as const } : item,
      ),
    }),
  );

const isActivityPage = <Item>(data: Unverified<ActivityPage<Item>>): data is ActivityPage<Item> =>
  Array.isArray(data?.infos);

const useActivityPage = <Item>(
  path: string,
  request: (page: number) => Promise<api.ActivityReply<Item>>,
  page: number,
) =>
  usePageQuery(
    [path, page],
    async (asked) => (await request(asked))?.data,
    isActivityPage<Item>,
    ({ infos }) => infos,
  );

export const useFetchMyContents = (page = 1) => useActivityPage(USER_CONTENTS, api.fetchMyContents, page);
export const useFetchMyComments = (page = 1) => useActivityPage(USER_COMMENTS, api.fetchMyComments, page);
export const useFetchMyLikes = (page = 1) => useActivityPage(USER_LIKES, api.fetchMyLikes, page);
