import '@/core/app/store';

import {
  fetchCarIssuePost,
  fetchEstimateAggregation,
  fetchEvents,
  fetchKavrinNews,
  fetchOwnerReviewPost,
  fetchPurchasingQuestionPost,
  fetchShortReviewPost,
} from './homeApi';
import { ok, on, refuse } from '../../service/http';
import { runService } from '../../test/service';

const PAGE = { infos: [], current_page: 1, total_article_count: 0 };

const service = runService({
  overrides: [
    on('main', 'GET', 'v7/car/grade/review/:grade/:topic/list', () => ok({ review_list: PAGE })),
    on('main', 'GET', 'v7.1/car/:grade/review', () => ok(PAGE)),
    on('main', 'GET', 'v7.1/events', () => refuse(500, '점검 중')),
    on('main', 'GET', 'v7.1/estimate/aggregation/requests', () => refuse(500, '점검 중')),
  ],
});

test.each([
  ['/v7/car/grade/review/7/buy_consider/list?page=1&page_per_count=30', fetchPurchasingQuestionPost, {}],
  ['/v7/car/grade/review/7/oneline/list?page=2&page_per_count=30', fetchShortReviewPost, { pageNum: 2 }],
  ['/v7/car/grade/review/7/disease/list?page=1&page_per_count=5', fetchCarIssuePost, { pagePerCount: 5 }],
  ['/v7.1/car/7/review?page=1&type=3', fetchOwnerReviewPost, {}],
])('%s gives a page of posts', async (address, request, paging) => {
  expect(await request({ carGradeId: 7, ...paging })).toEqual(PAGE);
  const { pathname, search } = service.current.requests.at(-1)!.url;
  expect(pathname + search).toBe(address);
});

test('the news are four unless another number is asked for', async () => {
  expect(await fetchKavrinNews()).toHaveLength(4);
  expect(await fetchKavrinNews(2)).toHaveLength(2);
});

test('a failed preview rejects, so that the cache tries again; failed totals do not', async () => {
  await expect(fetchEvents()).rejects.toThrow('500');
  await expect(fetchEstimateAggregation()).resolves.toMatchObject({ response: { status: 500 } });
});
