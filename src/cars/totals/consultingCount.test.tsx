import '@/shell/store';

import { QueryClientProvider } from '@tanstack/react-query';
import { renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { queryClient } from '@/core/api/query';
import { ok, on, refuse, type ServiceReply } from '@service/http';
import { runService } from '@test/service';

import { countsIn, useFetchConsultingCount } from './consultingCount';

const TOTALS = { estimate_request_total_count: 1_234_567, buy_request_total_count: 89 };

let answer: ServiceReply;
runService({ overrides: [on('main', 'GET', 'v7.1/estimate/aggregation/requests', () => answer)] });
afterEach(() => queryClient.clear());

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

test.each([
  ['the counts', ok(TOTALS), TOTALS],
  ['a failure without counts', refuse(500, '점검 중'), {}],
])('the totals are 0 while they load, and then %s', async (_, reply, counts) => {
  answer = reply;
  const { result, unmount } = renderHook(useFetchConsultingCount, { wrapper });
  expect(result.current).toBe(0);
  expect(countsIn(result.current)).toEqual({});

  await waitFor(() => expect(result.current).not.toBe(0));
  expect(countsIn(result.current)).toEqual(counts);
  unmount();
});
