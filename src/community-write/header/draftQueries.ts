import { useMutation, useQuery } from '@tanstack/react-query';

import { queryClient } from '@/core/api/query';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { deleteTemp, fetchTemp, saveTemp, type DraftCopies } from '@/posts/postingApi';

const queryKey = ['get/temp'];

/** The member's draft. Null while it loads and after a failure. */
export function useFetchTemp() {
  const isLoggedIn = useIsLoggedIn();
  const { data, isError, refetch, isFetching } = useQuery({
    queryKey,
    queryFn: async () => (await fetchTemp()).data?.data ?? null,
    // A visitor's request would be refused, and that would replace the login that has just opened.
    enabled: isLoggedIn,
    staleTime: 0,
  });
  return { data: (isLoggedIn && !isError && data) || null, refetch, isFetching };
}

/** The draft comes with `mutate`: the request starts a moment later, when the editor has already been emptied. */
export const useMutateTemp = () =>
  useMutation({
    mutationFn: ({ type, body }: { type: number; body: DraftCopies }) => saveTemp(type, body),
    onSuccess: () => queryClient.invalidateQueries({ queryKey }),
  });

export const useMutateTempDelete = () =>
  useMutation({ mutationFn: () => deleteTemp(), onSuccess: () => queryClient.setQueryData(queryKey, null) });
