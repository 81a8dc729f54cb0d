import type { fetchOwnerReviewPost } from '@/home/recommendApi';
import type { GradeReviewItem, GradeReviewPage } from '@/posts/types';

import { findNamedCar, type CarRef } from '../cars/catalogue';
import { postsOf, TOPIC, type Post } from '../community/posts';
import { brandBadgesOf, hasCarTags, yesNo } from '../community/summaries';
import { ok, on, type Feature, type ServiceRequest } from '../http';

const PAGE_LENGTH = 30;

const TOPIC_OF_LIST = {
  buy_consider: TOPIC.purchasingQuestion,
  oneline: TOPIC.shortReview,
  disease: TOPIC.carIssue,
};

/** A question is about the grades that it tags or puts to the vote; every other post about the car it reviews. */
const gradesOf = ({ topic, car, gradeTags = [], vote }: Post): (CarRef | undefined)[] =>
  topic === TOPIC.purchasingQuestion ? [...gradeTags, vote?.first, vote?.second] : [car];

const summaryOf = (request: ServiceRequest, post: Post): GradeReviewItem => ({
  id_contents: post.id,
  type: post.type,
  type_name: post.typeName,
  title: post.title,
  contents: post.contents,
  is_hot: yesNo(post.hot),
  is_car_tag: yesNo(hasCarTags(post)),
  rating: post.rating ?? null,
  price: post.budget ?? post.price ?? null,
  stuff_name: post.product?.name ?? null,
  nickname: post.author.nickname,
  user_level: post.author.level,
  user_brand: brandBadgesOf(request, post.author),
  image_url: post.imageUrls[0] ?? '',
  like_cnt: post.likeCount,
  view_cnt: post.viewCount,
  reply_cnt: post.replyCount,
  created: post.created,
});

function pageOf(request: ServiceRequest, topic: number): GradeReviewPage {
  const gradeId = Number(request.params.gradeId);
  const page = Number(request.query.get('page')) || 1;
  const length = Number(request.query.get('page_per_count')) || PAGE_LENGTH;
  const posts = postsOf(request).filter(
    (post) =>
      post.topic === topic && gradesOf(post).some((name) => name && findNamedCar(name)?.grade.id === gradeId),
  );
  return {
    infos: posts.slice((page - 1) * length, page * length).map((post) => summaryOf(request, post)),
    current_page: page,
    total_article_count: posts.length,
  };
}

/** The posts about one car grade, topic by topic. */
export const gradePosts: Feature = [
  ...Object.entries(TOPIC_OF_LIST).map(([list, topic]) =>
    on('main', 'GET', `v7/car/grade/review/:gradeId/${list}/list`, (request) =>
      ok<{ review_list: GradeReviewPage }>({ review_list: pageOf(request, topic) }),
    ),
  ),
  on('main', 'GET', 'v7.1/car/:gradeId/review', (request) =>
    ok<typeof fetchOwnerReviewPost>(pageOf(request, TOPIC.ownerReview)),
  ),
];
