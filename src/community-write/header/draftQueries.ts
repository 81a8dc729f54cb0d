import { useMutation, useQuery } from '@tanstack/react-query';

import { queryClient } from '@/core/api/query';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { deepComparison } from '@/core/utils';
import { deleteTemp, fetchTemp, saveTemp, type CommunityDraft, type DraftCopies } from '@/posts/postingApi';

import { dropFromDevice, readFromDevice } from './deviceDraft';

const queryKey = ['get/temp'];

const getUserId = () => getStore().getState().auth.userId;

/** The device's copy is never older than the server's. */
type FoundDraft = CommunityDraft & { isOnDevice?: boolean };

async function findDraft(): Promise<FoundDraft | null> {
  const userId = getUserId();
  const extra = userId === null ? null : await readFromDevice(userId);
  return extra ? { extra, isOnDevice: true } : ((await fetchTemp()).data?.data ?? null);
}

/** Null while it loads and after a failure. A visit asks once: what it then saves by itself is not for it. */
export function useFetchTemp() {
  const isLoggedIn = useIsLoggedIn();
  const { data, isError, refetch, isFetching } = useQuery({
    queryKey,
    queryFn: findDraft,
    // A visitor's request would be refused, and that would replace the login that has just opened.
    enabled: isLoggedIn,
    networkMode: 'always',
    staleTime: Infinity,
    gcTime: 0,
  });
  return { data: (isLoggedIn && !isError && data) || null, refetch, isFetching };
}

type Saving = { userId: number; type: number; body: DraftCopies };

/** Once the server has the draft, the device need not keep it. A newer one may have taken its place there. */
async function sendDraft({ userId, type, body }: Saving): Promise<void> {
  if (getUserId() !== userId) return;
  await saveTemp(type, body);
  if (deepComparison(await readFromDevice(userId), JSON.parse(JSON.stringify(body))))
    await dropFromDevice(userId);
}

/** The draft comes with `mutate`: the request starts a moment later, when the editor has already been emptied. */
export const useMutateTemp = () => useMutation({ mutationFn: sendDraft, networkMode: 'always' });

async function deleteDraft(): Promise<void> {
  const userId = getUserId();
  if (userId !== null) await dropFromDevice(userId);
  await deleteTemp();
}

export const useMutateTempDelete = () =>
  useMutation({ mutationFn: deleteDraft, onMutate: () => queryClient.setQueryData(queryKey, null) });
