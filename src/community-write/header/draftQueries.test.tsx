import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';

import { queryClient } from '@/core/api/query';
import { saveTemp } from '@/posts/postingApi';
import { store } from '@/shell/store';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { takeCopies } from './deviceDraft';
import { dropDraft, useFetchTemp } from './draftQueries';

runService();

const wrapper = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  </Provider>
);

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
