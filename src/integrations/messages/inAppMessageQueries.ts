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

/** Loads the messages for the screen whose route name is `key`. */
export function useFetchInAppMessageInfo(key: string) {
  const { data, refetch } = useQuery({
    queryKey: [IN_APP_MESSAGE, key],
    // With this option the message stays cached at a logout. A refetch would show the message of an earlier screen on
    // the current one.
    ...sameForEveryone,
    queryFn: async () => parseInAppMessages((await fetchInAppMessageInfo(key))?.data.data),
    // While the messages for another `key` load, return the previous ones. `useInAppMessages` relies on this to show
    // only one message until the app's next start.
    placeholderData: keepPreviousData,
  });
  return { data: data ?? null, refetch };
}
