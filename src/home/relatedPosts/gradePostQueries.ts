import { keepPreviousData, useQuery } from '@tanstack/react-query';

import { sameForEveryone } from '@/core/api/query';
import type { PostListQueryName } from '@/posts/postChange';
import type { GradeReviewPage } from '@/posts/types';

import {
  fetchCarIssuePost,
  fetchOwnerReviewPost,
  fetchPurchasingQuestionPost,
  fetchShortReviewPost,
} from '../recommendApi';

type GradePostsParams = { carGradeId: number; pageNum: number };

/**
 * A page stays in the result until the next one has come. Where its posts have all gone, the last one before it that has
 * some stands in. `data` is missing at first and after a failure.
 */
const createGradePostsHook = (
  name: PostListQueryName,
  fetchPage: (page: GradePostsParams) => Promise<GradeReviewPage | undefined>,
) =>
  function useGradePosts({ carGradeId, pageNum }: GradePostsParams) {
    async function fetchNonEmptyPage(number: number): Promise<GradeReviewPage> {
      const page = await fetchPage({ carGradeId, pageNum: number });
      if (!Array.isArray(page?.infos)) throw new Error('The reply has no list.');
      return number > 1 && page.infos.length === 0 ? fetchNonEmptyPage(number - 1) : page;
    }
    const query = useQuery({
      queryKey: [name, { carGradeId, pageNum }],
      queryFn: () => fetchNonEmptyPage(pageNum),
      placeholderData: keepPreviousData,
      ...sameForEveryone,
    });
    const { data } = query;
    return {
      data: data?.infos,
      currentPage: data?.current_page ?? 0,
      totalItem: data?.total_article_count ?? 0,
      query,
    };
  };

export const useFetchOwnerReviewPost = createGradePostsHook('car_ownerReview', fetchOwnerReviewPost);
export const useFetchPurchasingQuestionPost = createGradePostsHook(
  'car_purchasingQuestion',
  fetchPurchasingQuestionPost,
);
export const useFetchShortReviewPost = createGradePostsHook('car_shortReview', fetchShortReviewPost);
export const useFetchCarIssuePost = createGradePostsHook('car_carIssue', fetchCarIssuePost);
