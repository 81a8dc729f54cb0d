import { act, renderHook, waitFor } from '@testing-library/react-native';

import { apiClient } from '@/core/api/http';
import { getStore } from '@/core/state/store';
import { handleDraftBeginAction, handleInputValueChangeAction } from '@/posts/editorSlice';
import { fetchTemp, saveTemp } from '@/posts/postingApi';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';
import { wrapper } from '@test/wrapper';

import {
  deleteDraft,
  findLatestVersion,
  createDraftFromEditor,
  useFetchTemp,
  useMutateTemp,
} from './memberDraft';

runService();

/** Creates a draft as an editor would save it. The editor is closed afterwards. */
function draftOf(title: string, draftId: number) {
  const { dispatch } = getStore();
  dispatch(handleDraftBeginAction(draftId));
  dispatch(handleInputValueChangeAction({ target: 'title', value: title }));
  const { community, selectionList } = createDraftFromEditor();
  dispatch(handleDraftBeginAction(Date.now()));
  return { selectionList, community: { ...community, selectedTopicType: 13 } };
}

const titleOnServer = async () => (await fetchTemp()).data?.data?.extra?.community?.inputData?.title;

async function openEditor() {
  const { result } = renderHook(useFetchTemp, { wrapper });
  await waitFor(() => expect(result.current.isFetching).toBe(false));
  return result.current.data?.community?.inputData?.title;
}

async function save(...drafts: ReturnType<typeof draftOf>[]): Promise<void> {
  const { result } = renderHook(useMutateTemp, { wrapper });
  await act(() => Promise.all(drafts.map((draft) => result.current.mutateAsync(draft))));
}

beforeEach(() => signInAs('hong@example.com'));

test('an editor that opens just when a draft is published does not offer it', async () => {
  const draft = draftOf('다 쓴 글', 1);
  await saveTemp(13, draft);
  const publication = deleteDraft(draft);
  expect(await openEditor()).toBeUndefined();
  await publication;
});

test('publishing a post does not delete the draft of another post', async () => {
  await save(draftOf('다른 글', 2));
  await deleteDraft(draftOf('급히 쓴 글', 3));
  expect(await titleOnServer()).toBe('다른 글');
});

test('the draft that was saved last is stored, and one saved offline waits on the device for its own member', async () => {
  await deleteDraft(draftOf('', 2));
  await save(draftOf('먼저', 4), draftOf('나중', 4));
  expect(await titleOnServer()).toBe('나중');

  const post = jest.spyOn(apiClient, 'post').mockRejectedValue(new Error('No network'));
  await save(draftOf('지하에서 쓴 글', 4));
  expect(await openEditor()).toBe('지하에서 쓴 글');
  post.mockRestore();
  signInAs('member02@example.com');
  expect([await openEditor(), await titleOnServer()]).toEqual([undefined, undefined]);
  signInAs('hong@example.com');
  expect(await openEditor()).toBe('지하에서 쓴 글');
  await waitFor(async () => expect(await titleOnServer()).toBe('지하에서 쓴 글'));
});

test('a new draft does not replace the one on the server, but waits until that one is deleted', async () => {
  await save(draftOf('다른 기기에서 쓴 글', 4));
  for (const [id, title] of [
    [5, '급히 쓴 글'],
    [6, '더 급히 쓴 글'],
  ] as const)
    await save(draftOf(title, id));
  for (const [id, title] of [
    [6, '더 급히 쓴 글'],
    [5, '급히 쓴 글'],
    [4, '다른 기기에서 쓴 글'],
  ] as const) {
    expect(await openEditor()).toBe(title);
    await deleteDraft(draftOf(title, id));
  }
  expect([await openEditor(), await titleOnServer()]).toEqual([undefined, undefined]);
});

test('a later version from another device replaces the version that waits on this device', async () => {
  const post = jest.spyOn(apiClient, 'post').mockRejectedValue(new Error('No network'));
  const draft = draftOf('여기서 쓴 글', 9);
  await save(draft);
  post.mockRestore();
  const { community, selectionList } = draftOf('그 뒤에 더 쓴 글', 9);
  const later = { selectionList, community: { ...community, savedAt: Date.now() + 1 } };
  await saveTemp(13, later);
  await openEditor();
  await deleteDraft(draftOf('', 10));
  expect(await openEditor()).toBe('그 뒤에 더 쓴 글');
  await deleteDraft(later);
});

test('a draft that waits on the device is offered before the server answers', async () => {
  const post = jest.spyOn(apiClient, 'post').mockRejectedValue(new Error('No network'));
  await save(draftOf('기다리는 글', 14));
  post.mockRestore();
  let fail = (_: Error) => {};
  const get = jest.spyOn(apiClient, 'get').mockReturnValue(new Promise((_, reject) => (fail = reject)));
  expect(await openEditor()).toBe('기다리는 글');
  get.mockRestore();
  fail(new Error('No answer'));
  await deleteDraft(draftOf('', 14));
});

test('a new version replaces one from a device whose clock is fast', async () => {
  const { community, selectionList } = draftOf('다른 기기에서 쓴 글', 13);
  await saveTemp(13, { selectionList, community: { ...community, savedAt: Date.now() + 600_000 } } as never);
  await save(draftOf('여기서 더 쓴 글', 13));
  expect(await titleOnServer()).toBe('여기서 더 쓴 글');
  await deleteDraft(draftOf('', 13));
});

test('the latest version of a draft is still found after another post was published', async () => {
  await save(draftOf('둘째 글', 12));
  await deleteDraft(draftOf('첫 글', 11));
  expect(findLatestVersion(12)).toBeDefined();
  await deleteDraft(draftOf('둘째 글', 12));
  expect(findLatestVersion(12)).toBeUndefined();
});

test('a draft that was discarded offline is not offered again, and the next sync deletes it on the server', async () => {
  await save(draftOf('버린 글', 7));
  const remove = jest.spyOn(apiClient, 'delete').mockRejectedValue(new Error('No network'));
  await deleteDraft(draftOf('버린 글', 7));
  expect(await openEditor()).toBeUndefined();
  remove.mockRestore();
  await save(draftOf('다음 글', 8));
  expect(await titleOnServer()).toBe('다음 글');
});
