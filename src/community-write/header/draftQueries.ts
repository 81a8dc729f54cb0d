import { useMutation, useQuery } from '@tanstack/react-query';
import { useId } from 'react';

import { inBackground } from '@/core/api/http';
import { askedByUser, queryClient } from '@/core/api/query';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getWriter } from '@/core/session/watchMember';
import { deleteTemp, fetchTemp, saveTemp, type DraftCopies } from '@/posts/postingApi';

import { drafts, dropFromDevice, readDrafts } from './deviceDraft';
import { isWithin, pickNewest, versionOf, type Copies } from './draftVersions';
import { hasForm } from '../rules/submitRules';

const queryKey = ['get/temp'];

const readFromServer = async () => (await fetchTemp()).data?.data?.extra;

/** What is left of a draft that was sent or discarded, until the server has dropped it too. */
const isGone = ({ community }: Copies) => !community?.inputData;

/** The newest of the drafts on this device and on the server. Any others wait for the next visit. */
async function findDraft(): Promise<Copies | null> {
  const onDevice = await readDrafts();
  const onServer = await inBackground(readFromServer).catch((failure: unknown) => {
    if (onDevice.length === 0) throw failure;
  });
  for (const draft of onDevice.filter(isGone)) dropFromServer(draft).catch(() => undefined);
  // Of one without a form nothing could be shown.
  const isOffered = ({ community }: Copies) => hasForm(community?.selectedTopicType);
  return pickNewest([...onDevice, ...(onServer ? [onServer] : [])]).find(isOffered) ?? null;
}

/**
 * Null while it loads and after a failure. A visit asks once: what it then saves by itself is not for it. The next one
 * asks anew, also while this one slides out.
 */
export function useFetchTemp() {
  const visit = useId();
  const isLoggedIn = useIsLoggedIn();
  const { data, isError, isFetching, refetch } = useQuery({
    queryKey: [...queryKey, visit],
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

type Saving = { writer: ReturnType<typeof getWriter>; body: DraftCopies };

/**
 * The server has one place. What another device has left there moves to this one, and is offered later. Once the
 * server has the draft, this device need not keep it.
 */
async function sendDraft({ writer, body }: Saving): Promise<void> {
  if (getWriter() !== writer) return;
  const former = await readFromServer();
  if (former && !isWithin(former, body)) await drafts.keep(versionOf(former), former, writer);
  await saveTemp(body.community.selectedTopicType, body);
  await dropFromDevice(body, writer);
}

/**
 * The draft comes with `mutate`: the request starts a moment later, when the editor has already been emptied. One
 * save follows the other, or the earlier could arrive last.
 */
export const useMutateTemp = () => useMutation({ mutationFn: sendDraft, scope: { id: 'draft' } });

/** Another device may have saved a newer one meanwhile. Its writer has not seen that here. */
async function dropFromServer(draft: Copies, writer = getWriter()): Promise<void> {
  const onServer = await readFromServer();
  if (onServer && isWithin(onServer, draft)) await deleteTemp();
  await dropFromDevice(draft, writer);
}

/** Discarded, or published. The line may die now: the device remembers what the server has yet to drop. */
export async function dropDraft(draft: Copies): Promise<void> {
  const writer = getWriter();
  await dropFromDevice(draft, writer);
  const { draftVersions } = draft.community ?? {};
  await drafts.keep(versionOf(draft), { community: { draftVersions } }, writer);
  // An editor that has opened until now may have found it, or be looking. The next one looks anew.
  void queryClient.cancelQueries({ queryKey });
  queryClient.setQueriesData({ queryKey }, null);
  await dropFromServer(draft, writer);
}

export const useMutateTempDelete = () => useMutation({ mutationFn: dropDraft, scope: { id: 'draft' } });
