/*
 * Checks that the hook serves a comparison from the cache when it is mounted a second time, with
 * the shared query client kept between both mounts.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';

import { queryClient } from '@/core/api/query';
import { store } from '@/shell/store';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import { useFetchComparison } from './comparisonQueries';

const service = runService();

const wrapper = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  </Provider>
);
const open = () =>
  renderHook(() => useFetchComparison({ firstCompareId: '1029', secondCompareId: '1223' }), { wrapper });

test('a comparison that is opened again is not refetched, because a failure would replace it', async () => {
  const { result, unmount } = open();
  await waitFor(() => expect(result.current.pair).toBeDefined());
  unmount();
  // Empties the log in place, so that it only holds requests made after the first screen was
  // closed.
  service.current.requests.length = 0;
  // The real time is read before the fixed value takes effect, so the clock then stands still one
  // minute ahead.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  // There is no waiting here: the pair must already be there in the first render.
  expect(open().result.current.pair).toBeDefined();
  await settled();
  expect(service.current.requests).toEqual([]);
});
