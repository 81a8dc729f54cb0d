/*
 * Checks the addresses that the recommendation requests build and the data they return, against a
 * service run by the test. The store is imported only for its side effects.
 */
import '@/shell/store';

import { createRoute, refuse } from '@service/http';
import { runService } from '@test/service';

import {
  fetchCarIssuePost,
  fetchEvents,
  fetchKavrinNews,
  fetchOwnerReviewPost,
  fetchPurchasingQuestionPost,
  fetchShortReviewPost,
} from './recommendApi';

/**
 * Replaces just the events route, so that one request fails while the others work.
 */
const service = runService({
  overrides: [createRoute('main', 'GET', 'v7.1/events', () => refuse(500, '점검 중'))],
});

/** A grade that has posts of every topic. */
const SORENTO = 1192;

// Each row holds the expected address, the fetcher and the IDs of the posts. The calls pass only
// the grade, so page 1 and, where it is sent, the page size 30 come from the defaults.
test.each([
  [
    'v7/car/grade/review/1192/buy_consider/list?page=1&page_per_count=30',
    fetchPurchasingQuestionPost,
    [1058, 1143],
  ],
  ['v7/car/grade/review/1192/oneline/list?page=1&page_per_count=30', fetchShortReviewPost, [1064]],
  ['v7/car/grade/review/1192/disease/list?page=1&page_per_count=30', fetchCarIssuePost, [1045]],
  ['v7.1/car/1192/review?page=1&type=3', fetchOwnerReviewPost, [1084]],
])("%s gives the grade's posts of its topic", async (address, request, ids) => {
  const page = await request({ carGradeId: SORENTO });
  expect(page).toMatchObject({ current_page: 1, total_article_count: ids.length });
  // The order of the posts doesn't matter here.
  expect(page?.infos).toEqual(
    expect.arrayContaining(ids.map((id) => expect.objectContaining({ id_contents: id }))),
  );
  const { pathname, search } = service.current.requests.at(-1)!.url;
  expect(pathname + search).toBe(`/${address}`);
});

test('the second page begins where the first one ends', async () => {
  const all = await fetchPurchasingQuestionPost({ carGradeId: SORENTO });
  // With one post per page, page 2 holds the post at index 1, while the total stays 2.
  expect(await fetchPurchasingQuestionPost({ carGradeId: SORENTO, pageNum: 2, pagePerCount: 1 })).toEqual({
    infos: [all!.infos[1]],
    current_page: 2,
    total_article_count: 2,
  });
});

test('the server sends four news items, or the requested number', async () => {
  expect(await fetchKavrinNews()).toHaveLength(4);
  expect(await fetchKavrinNews(2)).toHaveLength(2);
});

test('the request for a section rejects if it fails, so that TanStack Query can retry it', async () => {
  await expect(fetchEvents()).rejects.toThrow('500');
});
