import type { CarListItem } from '@/cars/list/types';
import {
  BODY_TYPE_PREVIEW,
  CAR,
  CAR_GRADE_REVIEW,
  CAR_NEW_RELEASE,
  CAR_POPULAR_RANK_BODY_STYLE,
  COMMUNITY_HOME_HOT,
  COMMUNITY_HOME_REVIEW,
  EVENTS,
  KAVRIN_NEWS,
  POPULAR_PRICE_RANGE_LIST,
  POPULAR_RANK_PREVIEW,
  V7,
  V7_1,
} from '@/core/api/apiPaths';
import { newApiClient, type NewApiEnvelope } from '@/core/api/http';
import { getData, getList, requireList } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';
import type { EventItem } from '@/points/types';
import { sanitizeCommentPage, sanitizePosts } from '@/posts/memberContent';
import type { GradeReviewPage } from '@/posts/types';

import type {
  HotPostPreviewItem,
  OwnerReviewPreviewItem,
  PopularBodyStyleBucket,
  PopularPriceBucket,
  ReleasedCarItem,
} from './types';

export const fetchBodyTypesPreview = () => getList<PopularBodyStyleBucket>(`${V7}/${BODY_TYPE_PREVIEW}`);

export const fetchPopularRankPreview = () => getList<PopularPriceBucket>(`${V7}/${POPULAR_RANK_PREVIEW}`);

export const fetchRecentlyRelease = () => getList<ReleasedCarItem>(`${V7_1}/${CAR_NEW_RELEASE}`);

export const fetchOwnerReviewPreview = async () =>
  sanitizePosts<OwnerReviewPreviewItem>(await getList(`${V7_1}/${COMMUNITY_HOME_REVIEW}`));

export const fetchHotPostPreviewList = async () =>
  sanitizePosts<HotPostPreviewItem>(await getList(`${V7_1}/${COMMUNITY_HOME_HOT}`));

export const fetchEvents = () => getList<EventItem>(`${V7_1}/${EVENTS}`);

/** Fetches the popular cars of a body style. `name` is its Korean name, such as "세단" for sedans. */
export const fetchBodyTypesViewMoreListData = (name: string) =>
  getList<CarListItem>(addQueryParams(`${V7}/${CAR_POPULAR_RANK_BODY_STYLE}`, { body_style: name }));

/**
 * Fetches the popular cars for a monthly payment. `price` is the payment in won. `buyType` is the server's number for
 * instalments, leasing or renting.
 */
export const fetchPriceRangeListData = ({ price, buyType }: { price: number; buyType: number | undefined }) =>
  getList<CarListItem>(addQueryParams(`${V7}/${POPULAR_PRICE_RANGE_LIST}`, { price, buy_type: buyType }));

/** The reply to a request for posts about one grade (trim level) of a car model. All posts have the same topic. */
export type GradePostsReply = { review_list: GradeReviewPage };

type GradePostsParams = { carGradeId: number; pageNum?: number };

/** Creates a function that fetches one page of the posts with this topic about a car. */
const createCarPostsFetcher =
  (topic: string) =>
  async ({ carGradeId, pageNum = 1, pagePerCount = 30 }: GradePostsParams & { pagePerCount?: number }) => {
    const { review_list } = await getData<GradePostsReply>(
      addQueryParams(`${V7}/${CAR_GRADE_REVIEW}/${carGradeId}/${topic}/list`, {
        page: pageNum,
        page_per_count: pagePerCount,
      }),
    );
    return sanitizeCommentPage<GradeReviewPage>(review_list);
  };

export const fetchPurchasingQuestionPost = createCarPostsFetcher('buy_consider');
export const fetchShortReviewPost = createCarPostsFetcher('oneline');
export const fetchCarIssuePost = createCarPostsFetcher('disease');

export const fetchOwnerReviewPost = async ({ carGradeId, pageNum = 1 }: GradePostsParams) =>
  sanitizeCommentPage<GradeReviewPage>(
    await getData(addQueryParams(`${V7_1}/${CAR}/${carGradeId}/review`, { page: pageNum, type: 3 })),
  );

export async function fetchKavrinNews(size = 4) {
  const reply = await newApiClient.get<NewApiEnvelope<unknown[] | null>>(
    addQueryParams(KAVRIN_NEWS, { size }),
  );
  return requireList(reply.data.result);
}
