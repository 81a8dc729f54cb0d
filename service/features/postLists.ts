import type { fetchNotice, searchCommunity } from '@/posts/postListApi';

import { isWelcomeTo, listedPostsOf, postsOf, type Post } from '../community/posts';
import { findCafe } from '../community/store';
import { summaryOf } from '../community/summaries';
import { ok, on, refuse, type Answer, type Feature, type ServiceRequest } from '../http';
import { memberOf } from '../members';
import { paged } from '../paging';

const POSTS_PER_PAGE = 20;
const CAFE_POSTS_PER_PAGE = 30;
const NOTICES_PER_PAGE = 30;
const LATEST_ONLY = '1';

/** Whether the post is of the `types` and `tags` that the query lists, and HOT if it asks for that. */
const passesFilter =
  ({ query }: ServiceRequest) =>
  (post: Post) => {
    const allows = (name: string, value: unknown) =>
      !query.get(name) || query.get(name)!.split(',').includes(String(value));
    return (
      allows('types', post.type) && allows('tags', post.topicTag) && (query.get('is_hot') !== 'Y' || post.hot)
    );
  };

const searchedTextOf = ({ title, contents, reviews = [], pros, cons, product }: Post) =>
  [title, contents, ...reviews.map(({ text }) => text), pros, cons, product?.name].join('\n');

const listPosts = (request: ServiceRequest, posts: Post[], length = POSTS_PER_PAGE) =>
  ok<typeof searchCommunity>(...paged(request, posts, length, summaryOf));

/** The posts that hold every word of the keyword, in any letter case. */
function search(request: ServiceRequest, posts: Post[]): Answer {
  const { query } = request;
  const words = query.get('search_keyword')?.toLowerCase().match(/\S+/g) ?? [];
  const found = posts.filter(passesFilter(request)).filter((post) => {
    const text = query.get('search_type') === 'user' ? post.author.nickname : searchedTextOf(post);
    return (
      words.length > 0 && !post.hiddenByReports && words.every((word) => text.toLowerCase().includes(word))
    );
  });
  return listPosts(request, found);
}

const withPostsOfCafe =
  (handle: (request: ServiceRequest, posts: Post[]) => Answer) => (request: ServiceRequest) => {
    const cafe = findCafe(request, request.params.cafeId);
    if (!cafe) return refuse(404, '카페를 찾을 수 없습니다.');
    return handle(
      request,
      listedPostsOf(request).filter(({ cafeId }) => cafeId === cafe.id),
    );
  };

export const postLists: Feature = [
  on('main', 'GET', 'v7.2/community/home/contents', (request) => {
    const posts = postsOf(request)
      .filter(passesFilter(request))
      .filter(isWelcomeTo(memberOf(request)));
    return listPosts(request, posts);
  }),
  on('main', 'GET', 'v7.2/community/home/contents/search', (request) => search(request, postsOf(request))),

  on(
    'main',
    'GET',
    'v7.2/forums/user-forum/:cafeId/contents',
    withPostsOfCafe((request, posts) => listPosts(request, posts, CAFE_POSTS_PER_PAGE)),
  ),
  on('main', 'GET', 'v7.2/forums/user-forum/:cafeId/contents/search', withPostsOfCafe(search)),

  on(
    'main',
    'GET',
    'v7.1/forums/:cafeId/notice',
    withPostsOfCafe((request, posts) => {
      const length = request.query.get('view_type') === LATEST_ONLY ? 1 : NOTICES_PER_PAGE;
      const notices = posts.filter(({ notice }) => notice);
      return ok<typeof fetchNotice>(...paged(request, notices, length, summaryOf));
    }),
  ),
];
