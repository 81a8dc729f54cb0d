import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';

import {
  useFetchCarIssuePost,
  useFetchOwnerReviewPost,
  useFetchPurchasingQuestionPost,
  useFetchShortReviewPost,
} from './gradePostQueries';

// The index of each tab in `RELATED_POST_TABS`.
export const OWNER_REVIEW_INDEX = 0;
export const PURCHASING_QUESTION_INDEX = 1;
export const SHORT_REVIEW_INDEX = 2;
export const CAR_ISSUE_INDEX = 3;

/**
 * The tabs from left to right. Analytics events contain the `key`. The text above the posts contains the name of the
 * car, which is in the route parameter `carNameParam`.
 */
export const RELATED_POST_TABS = [
  {
    key: 'owner_review',
    title: '오너의리뷰',
    type: COMMUNITY_TOPIC_TYPE.ownerReview,
    usePosts: useFetchOwnerReviewPost,
    carNameParam: 'model',
    emptyText: '오너의 리뷰가 없습니다.',
    emptyPicture: require('@/Assets/Images/RelatedPost/no_owner_review.png'),
  },
  {
    key: 'buying_consideration',
    title: '구매고민',
    type: COMMUNITY_TOPIC_TYPE.purchasingQuestion,
    usePosts: useFetchPurchasingQuestionPost,
    carNameParam: 'model',
    emptyText: '구매고민 글이 없습니다.',
    emptyPicture: require('@/Assets/Images/RelatedPost/no_purchasing_question.png'),
  },
  {
    key: 'short_review',
    title: '한줄평',
    type: COMMUNITY_TOPIC_TYPE.shortReview,
    usePosts: useFetchShortReviewPost,
    carNameParam: 'grade',
    emptyText: '한줄평이 없습니다.',
    emptyPicture: require('@/Assets/Images/RelatedPost/no_short_review.png'),
  },
  {
    key: 'car_issue',
    title: '고질병',
    type: COMMUNITY_TOPIC_TYPE.carIssue,
    usePosts: useFetchCarIssuePost,
    carNameParam: 'model',
    emptyText: '고질병 글이 없습니다.',
    emptyPicture: require('@/Assets/Images/RelatedPost/no_car_issue.png'),
  },
] as const;

export type RelatedPostTabConfig = (typeof RELATED_POST_TABS)[number];
