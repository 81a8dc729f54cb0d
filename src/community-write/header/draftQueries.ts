import { useMutation, useQuery } from '@tanstack/react-query';

import { queryClient } from '@/core/api/query';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { deleteTemp, fetchTemp, saveTemp, type DraftCopies } from '@/posts/postingApi';

const queryKey = ['get/temp'];

type Draft = { type: number; body: DraftCopies };

/** A draft that did not reach the server, or came with an expired session. The writer's next visit sends it again. */
let unsaved: (Draft & { userId: number | null }) | undefined;

const getUserId = () => getStore().getState().auth.userId;

async function sendDraft({ type, body }: Draft): Promise<void> {
  const userId = getUserId();
  unsaved = undefined;
  await saveTemp(type, body).catch((failure: unknown) => {
    unsaved = { type, body, userId };
    throw failure;
  });
}

/** The member's draft. Null while it loads and after a failure. */
export function useFetchTemp() {
  const isLoggedIn = useIsLoggedIn();
  const { data, isError, refetch, isFetching } = useQuery({
    queryKey,
    queryFn: async () => {
      // If that fails too, it waits for the visit after this one.
      if (unsaved && unsaved.userId === getUserId()) await sendDraft(unsaved).catch(() => undefined);
      return (await fetchTemp()).data?.data ?? null;
    },
    // A visitor's request would be refused, and that would replace the login that has just opened.
    enabled: isLoggedIn,
    staleTime: 0,
  });
  return { data: (isLoggedIn && !isError && data) || null, refetch, isFetching };
}

/** The draft comes with `mutate`: the request starts a moment later, when the editor has already been emptied. */
export const useMutateTemp = () =>
  useMutation({
    mutationFn: sendDraft,
    onSuccess: () => queryClient.invalidateQueries({ queryKey }),
  });

export const useMutateTempDelete = () =>
  useMutation({ mutationFn: () => deleteTemp(), onSuccess: () => queryClient.setQueryData(queryKey, null) });
