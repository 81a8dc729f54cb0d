import { keepPreviousData, useQuery } from '@tanstack/react-query';

import { IN_APP_MESSAGE, IN_APP_MESSAGE_LIST } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';

import { fetchInAppMessageInfo, fetchInappMessageList, parseInAppMessages } from './inAppMessageApi';

/** Returns the route names of all screens that have a message. */
export function useFetchInAppMessageList(): string[] | undefined {
  const { data } = useQuery({
    queryKey: [IN_APP_MESSAGE_LIST],
    ...sameForEveryone,
    queryFn: async () => {
      const { data } = (await fetchInappMessageList()).data;
      return Array.isArray(data) ? data : null;
    },
  });
  return data ?? undefined;
}

/**
 * Loads the in-app messages (popups for guests) of the screen with the route name `key`. `data` is null until the first
 * messages have loaded.
 */
export function useFetchInAppMessageInfo(key: string) {
  const { data, refetch } = useQuery({
    queryKey: [IN_APP_MESSAGE, key],
    // With `sameForEveryone`, the messages are not loaded again after a logout. Otherwise the current screen would show
    // the message of an earlier one.
    ...sameForEveryone,
    queryFn: async () => parseInAppMessages((await fetchInAppMessageInfo(key))?.data.data),
    // After a change of `key`, return the messages of the previous screen until the new ones have loaded.
    // `useInAppMessages` needs this, to show only one message until the app's next start.
    placeholderData: keepPreviousData,
  });
  return { data: data ?? null, refetch };
}
