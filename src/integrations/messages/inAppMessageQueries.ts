import { keepPreviousData, useQuery } from '@tanstack/react-query';

import { IN_APP_MESSAGE, IN_APP_MESSAGE_LIST } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';

import { fetchInAppMessageInfo, fetchInappMessageList, readInAppMessages } from './inAppMessageApi';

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

export function useFetchInAppMessageInfo(key: string) {
  const { data, refetch } = useQuery({
    queryKey: [IN_APP_MESSAGE, key],
    // Don't refetch after a logout: the message of an earlier screen would open on the current one.
    ...sameForEveryone,
    queryFn: async () => readInAppMessages((await fetchInAppMessageInfo(key))?.data.data),
    // Keeps the first message that was loaded. `useInAppMessages` shows only that one until the next start of the app.
    placeholderData: keepPreviousData,
  });
  return { data: data ?? null, refetch };
}
