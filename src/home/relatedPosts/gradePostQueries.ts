import { keepPreviousData, useQuery } from '@tanstack/react-query';

import { sameForEveryone } from '@/core/api/query';
import { requireList } from '@/core/api/requests';
import type { PostListQueryName } from '@/posts/postChange';
import type { GradeReviewPage } from '@/posts/types';

import {
  fetchCarIssuePost,
  fetchOwnerReviewPost,
  fetchPurchasingQuestionPost,
  fetchShortReviewPost,
} from '../recommendApi';

type GradePostsParams = { carGradeId: number; pageNum: number };

/** Creates a hook that loads one page of posts about a car. `data` is undefined until the first page is loaded. */
const createCarPostsHook = (
  name: PostListQueryName,
  fetchPage: (page: GradePostsParams) => Promise<GradeReviewPage | undefined>,
) =>
  function useGradePosts({ carGradeId, pageNum }: GradePostsParams) {
    async function fetchPageOrPreviousIfEmpty(pageNumber: number): Promise<Partial<GradeReviewPage>> {
      const page = await fetchPage({ carGradeId, pageNum: pageNumber });
      const infos = requireList(page?.infos);
      // The posts of the last page may have been deleted. Then load the page before it.
      if (infos.length === 0 && pageNumber > 1) return fetchPageOrPreviousIfEmpty(pageNumber - 1);
      return { ...page, infos };
    }
    const query = useQuery({
      queryKey: [name, { carGradeId, pageNum }],
      queryFn: () => fetchPageOrPreviousIfEmpty(pageNum),
      placeholderData: keepPreviousData, // While another page loads, the list still shows the previous page.
      ...sameForEveryone,
    });
    const { data } = query;
    return {
      data: data?.infos,
      currentPage: data?.current_page ?? pageNum,
      totalItem: data?.total_article_count ?? 0,
      query,
    };
  };

export const useFetchOwnerReviewPost = createCarPostsHook('car_ownerReview', fetchOwnerReviewPost);
export const useFetchPurchasingQuestionPost = createCarPostsHook(
  'car_purchasingQuestion',
  fetchPurchasingQuestionPost,
);
export const useFetchShortReviewPost = createCarPostsHook('car_shortReview', fetchShortReviewPost);
export const useFetchCarIssuePost = createCarPostsHook('car_carIssue', fetchCarIssuePost);
