import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';

import {
  useFetchCarIssuePost,
  useFetchOwnerReviewPost,
  useFetchPurchasingQuestionPost,
  useFetchShortReviewPost,
} from './gradePostQueries';

export const OWNER_REVIEW_INDEX = 0;
export const PURCHASING_QUESTION_INDEX = 1;
export const SHORT_REVIEW_INDEX = 2;
export const CAR_ISSUE_INDEX = 3;

/** `about` is the route parameter that names the car in the tab's caption. */
export const RELATED_POST_TABS = [
  {
    key: OWNER_REVIEW_INDEX,
    title: '오너의리뷰',
    topic: 'owner_review',
    type: COMMUNITY_TOPIC_TYPE.ownerReview,
    usePosts: useFetchOwnerReviewPost,
    about: 'model',
    emptyText: '오너의 리뷰가 없습니다.',
    emptyPicture: require('@/Assets/Images/RelatedPost/no_owner_review.png'),
  },
  {
    key: PURCHASING_QUESTION_INDEX,
    title: '구매고민',
    topic: 'buying_consideration',
    type: COMMUNITY_TOPIC_TYPE.purchasingQuestion,
    usePosts: useFetchPurchasingQuestionPost,
    about: 'model',
    emptyText: '구매고민 글이 없습니다.',
    emptyPicture: require('@/Assets/Images/RelatedPost/no_purchasing_question.png'),
  },
  {
    key: SHORT_REVIEW_INDEX,
    title: '한줄평',
    topic: 'short_review',
    type: COMMUNITY_TOPIC_TYPE.shortReview,
    usePosts: useFetchShortReviewPost,
    about: 'grade',
    emptyText: '한줄평이 없습니다.',
    emptyPicture: require('@/Assets/Images/RelatedPost/no_short_review.png'),
  },
  {
    key: CAR_ISSUE_INDEX,
    title: '고질병',
    topic: 'car_issue',
    type: COMMUNITY_TOPIC_TYPE.carIssue,
    usePosts: useFetchCarIssuePost,
    about: 'model',
    emptyText: '고질병 글이 없습니다.',
    emptyPicture: require('@/Assets/Images/RelatedPost/no_car_issue.png'),
  },
] as const;
