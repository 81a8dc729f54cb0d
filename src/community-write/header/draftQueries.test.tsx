import { act, renderHook, waitFor } from '@testing-library/react-native';

import { saveTemp } from '@/posts/postingApi';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';
import { wrapper } from '@test/wrapper';

import { takeCopies } from './deviceDraft';
import { dropDraft, useFetchTemp } from './draftQueries';

runService();

test('an editor that opens just when a draft is published does not offer it', async () => {
  signInAs('hong@example.com');
  const { community, selectionList } = takeCopies();
  const draft = { selectionList, community: { ...community, selectedTopicType: 13 } };
  await saveTemp(13, draft);
  const publication = dropDraft(draft);
  const { result } = renderHook(useFetchTemp, { wrapper });
  await act(() => publication);
  await waitFor(() => expect(result.current.isFetching).toBe(false));
  expect(result.current.data).toBeNull();
});
