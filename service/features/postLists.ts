/*
 * Answers requests for lists of posts: the home feed, the posts and notices of one cafe, and a
 * search in either. A handler starts from the readable posts or from the listed posts of one cafe,
 * narrows them with filters, and hands the rest to `selectPageItems` with a page length. The
 * filters keep the order of the posts they are given, and nothing here sorts.
 */
import type { fetchNotice, searchCommunity } from '@/posts/postListApi';

import { createViewerFilter, getListedPosts, getReadablePosts, type Post } from '../community/posts';
import { findCafe } from '../community/store';
import { toPostSummary } from '../community/summaries';
import { answerWithData, createRoute, refuse, type Answer, type Feature, type ServiceRequest } from '../http';
import { findSignedInMember } from '../members';
import { selectPageItems } from '../paging';

const POSTS_PER_PAGE = 20;
const CAFE_POSTS_PER_PAGE = 30;
const NOTICES_PER_PAGE = 30;
const LATEST_ONLY = '1';

/** Creates a filter for posts from the query: the allowed `types` and `tags`, and `is_hot=Y` for HOT posts only. */
const createQueryFilter =
  ({ query }: ServiceRequest) =>
  (post: Post) => {
    // A parameter that is absent or empty allows every post. Values are compared as text, so
    // `types=13,26` allows a post whose type is the number 13.
    const allows = (name: string, value: unknown) =>
      !query.get(name) || query.get(name)!.split(',').includes(String(value));
    return (
      allows('types', post.type) && allows('tags', post.topicTag) && (query.get('is_hot') !== 'Y' || post.hot)
    );
  };

/**
 * `join` turns missing fields into empty text. The line breaks keep a search word from matching
 * across the end of one field and the start of the next.
 */
const getSearchableText = ({ title, contents, reviews = [], pros, cons, product }: Post) =>
  [title, contents, ...reviews.map(({ text }) => text), pros, cons, product?.name].join('\n');

const showPosts = (request: ServiceRequest, posts: Post[], length = POSTS_PER_PAGE) =>
  answerWithData<typeof searchCommunity>(...selectPageItems(request, posts, length, toPostSummary));

/** Lists the posts that contain every word of the search text. With `search_type=user` the author's name is searched. */
function searchPosts(request: ServiceRequest, posts: Post[]): Answer {
  const { query } = request;
  // The text "새 글" gives two words, which may stand in different fields of a post. A missing or
  // blank text gives no words, because `match` then returns nothing.
  const words = query.get('search_keyword')?.toLowerCase().match(/\S+/g) ?? [];
  const found = posts.filter(createQueryFilter(request)).filter((post) => {
    const text = query.get('search_type') === 'user' ? post.author.nickname : getSearchableText(post);
    // `every` is true for an empty list, so without the check of the length a blank search would
    // find all posts.
    return (
      words.length > 0 && !post.hiddenByReports && words.every((word) => text.toLowerCase().includes(word))
    );
  });
  return showPosts(request, found);
}

/** Wraps a handler that gets all posts of the cafe in the path. Unknown cafes are refused. */
const requireCafePosts =
  (handle: (request: ServiceRequest, posts: Post[]) => Answer) => (request: ServiceRequest) => {
    const cafe = findCafe(request, request.params.cafeId);
    if (!cafe) return refuse(404, '카페를 찾을 수 없습니다.');
    return handle(
      request,
      getListedPosts(request).filter(({ cafeId }) => cafeId === cafe.id),
    );
  };

export const postLists: Feature = [
  createRoute('main', 'GET', 'v7.2/community/home/contents', (request) => {
    const posts = getReadablePosts(request)
      .filter(createQueryFilter(request))
      .filter(createViewerFilter(findSignedInMember(request)));
    return showPosts(request, posts);
  }),
  createRoute('main', 'GET', 'v7.2/community/home/contents/search', (request) =>
    searchPosts(request, getReadablePosts(request)),
  ),

  createRoute(
    'main',
    'GET',
    'v7.2/forums/user-forum/:cafeId/contents',
    requireCafePosts((request, posts) => showPosts(request, posts, CAFE_POSTS_PER_PAGE)),
  ),
  createRoute('main', 'GET', 'v7.2/forums/user-forum/:cafeId/contents/search', requireCafePosts(searchPosts)),

  createRoute(
    'main',
    'GET',
    'v7.1/forums/:cafeId/notice',
    requireCafePosts((request, posts) => {
      const isLatestWanted = request.query.get('view_type') === LATEST_ONLY;
      // An empty list of notices is a normal answer, but a request for the latest one alone is
      // refused if there is none.
      const notices = posts.filter(({ notice }) => notice);
      if (isLatestWanted && notices.length === 0) return refuse(404, '공지사항이 없습니다.');
      // A page of one item holds the first notice, so which one counts as the latest depends on
      // the order of `getListedPosts`.
      const length = isLatestWanted ? 1 : NOTICES_PER_PAGE;
      return answerWithData<typeof fetchNotice>(...selectPageItems(request, notices, length, toPostSummary));
    }),
  ),
];
