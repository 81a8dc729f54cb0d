import type { fetchOwnerReviewPost, GradePostsReply } from '@/home/recommendApi';
import type { GradeReviewItem } from '@/posts/types';

import { findCarByName, type CarRef } from '../cars/catalogue';
import { getReadablePosts, TOPIC, type Post } from '../community/posts';
import { getBrandBadges, toShortPost } from '../community/summaries';
import { answerWithData, createRoute, type Feature, type ServiceRequest } from '../http';
import { selectPage } from '../paging';

const PAGE_LENGTH = 30;

const TOPIC_OF_LIST = {
  buy_consider: TOPIC.purchasingQuestion,
  oneline: TOPIC.shortReview,
  disease: TOPIC.carIssue,
};

/** The grades that a post is about. A review has one; a question can tag several, and have a vote between two grades. */
const getSubjectGrades = ({ topic, car, gradeTags = [], vote }: Post): (CarRef | undefined)[] =>
  topic === TOPIC.purchasingQuestion ? [...gradeTags, vote?.first, vote?.second] : [car];

const toReviewItem = (request: ServiceRequest, post: Post): GradeReviewItem => ({
  ...toShortPost(post),
  contents: post.contents,
  nickname: post.author.nickname,
  user_level: post.author.level,
  user_brand: getBrandBadges(request, post.author),
  image_url: post.imageUrls[0] ?? '',
});

/** One page of the posts with this topic about the car grade in the path. */
function getGradePosts(request: ServiceRequest, topic: number) {
  const gradeId = Number(request.params.gradeId);
  const posts = getReadablePosts(request).filter(
    (post) =>
      post.topic === topic &&
      getSubjectGrades(post).some((name) => name && findCarByName(name)?.grade.id === gradeId),
  );
  const { rows, page } = selectPage(request, posts, PAGE_LENGTH);
  return {
    infos: rows.map((post) => toReviewItem(request, post)),
    current_page: page.current,
    total_article_count: page.contents_total,
  };
}

/** The lists of posts about one car grade. Each topic has a list of its own. */
export const gradePosts: Feature = [
  ...Object.entries(TOPIC_OF_LIST).map(([list, topic]) =>
    createRoute('main', 'GET', `v7/car/grade/review/:gradeId/${list}/list`, (request) =>
      answerWithData<GradePostsReply>({ review_list: getGradePosts(request, topic) }),
    ),
  ),
  createRoute('main', 'GET', 'v7.1/car/:gradeId/review', (request) =>
    answerWithData<typeof fetchOwnerReviewPost>(getGradePosts(request, TOPIC.ownerReview)),
  ),
];
