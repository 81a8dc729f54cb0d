import { useMutation, useQuery } from '@tanstack/react-query';

import { askedByUser, queryClient } from '@/core/api/query';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { deleteTemp, fetchTemp, saveTemp, type DraftCopies } from '@/posts/postingApi';

import { dropFromDevice, keepOnDevice, readFromDevice } from './deviceDraft';
import { isWithin, pickNewest, versionOf, type Copies } from './draftVersions';

const queryKey = ['get/temp'];

const getUserId = () => getStore().getState().auth.userId;

const readFromServer = async () => (await fetchTemp()).data?.data?.extra;

/** The newest of the drafts on this device and on the server. Any others wait for the next visit. */
async function findDraft(): Promise<Copies | null> {
  const userId = getUserId();
  const onDevice = userId === null ? [] : await readFromDevice(userId);
  const onServer = await readFromServer().catch((failure: unknown) => {
    if (onDevice.length === 0) throw failure;
  });
  const [newest] = pickNewest([...onDevice, ...(onServer ? [onServer] : [])]);
  return newest ?? null;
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
    ...askedByUser,
  });
  return { data: (isLoggedIn && !isError && data) || null, refetch, isFetching };
}

type Saving = { userId: number; type: number; body: DraftCopies };

/**
 * The server has one place. What another device has left there moves to this one, and is offered later. Once the
 * server has the draft, this device need not keep it.
 */
async function sendDraft({ userId, type, body }: Saving): Promise<void> {
  if (getUserId() !== userId) return;
  const former = await readFromServer();
  if (former && !isWithin(former, body)) await keepOnDevice(userId, former, versionOf(former));
  await saveTemp(type, body);
  await dropFromDevice(userId, body);
}

/**
 * The draft comes with `mutate`: the request starts a moment later, when the editor has already been emptied. One
 * save follows the other, or the earlier could arrive last.
 */
export const useMutateTemp = () => useMutation({ mutationFn: sendDraft, scope: { id: 'draft' } });

/** Discarded, or published. Another device may have saved a newer one meanwhile. Its writer has not seen that here. */
export async function dropDraft(draft: Copies): Promise<void> {
  queryClient.setQueryData(queryKey, null);
  const userId = getUserId();
  if (userId !== null) await dropFromDevice(userId, draft);
  const onServer = await readFromServer();
  if (onServer && isWithin(onServer, draft)) await deleteTemp();
}

export const useMutateTempDelete = () => useMutation({ mutationFn: dropDraft, scope: { id: 'draft' } });
