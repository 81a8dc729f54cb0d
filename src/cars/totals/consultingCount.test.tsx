/*
 * Runs the hook for the counts against a test service, first with an answer that refuses the
 * request and then with one that delivers data. Both renders use the app's shared query client, so
 * what one request leaves in the cache is visible to the next.
 */
import '@/shell/store';

import { QueryClientProvider } from '@tanstack/react-query';
import { renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { queryClient } from '@/core/api/query';
import { answerWithData, createRoute, refuse, type ServiceReply } from '@service/http';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import { getCountsOrEmpty, useFetchConsultingCount } from './consultingCount';

const TOTALS = { estimate_request_total_count: 1_234_567, buy_request_total_count: 89 };

/**
 * The route reads this variable at each request, so a test can change the answer between two
 * renders.
 */
let answer: ServiceReply;
const service = runService({
  overrides: [createRoute('main', 'GET', 'v7.1/estimate/aggregation/requests', () => answer)],
});
afterEach(() => queryClient.clear());

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

test('the result is 0 until the counts are loaded, and a failed request is not repeated', async () => {
  answer = refuse(500, '점검 중');
  const { result, unmount } = renderHook(useFetchConsultingCount, { wrapper });
  expect(getCountsOrEmpty(result.current)).toEqual({});
  await settled();
  expect(result.current).toBe(0);
  expect(service.current.requests).toHaveLength(1);
  unmount();

  // The refused request left no data behind, so mounting the hook again loads the counts.
  answer = answerWithData(TOTALS);
  const later = renderHook(useFetchConsultingCount, { wrapper });
  await waitFor(() => expect(getCountsOrEmpty(later.result.current)).toEqual(TOTALS));
  later.unmount();
});
