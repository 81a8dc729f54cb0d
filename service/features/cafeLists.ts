import type {
  fetchAllMyCafeList,
  fetchCafeHotContentsPreviewList,
  fetchMyCafeListPreview,
} from '@/cafe/cafeQueryApi';
import type { JoinedCafePreview } from '@/cafe/types';
import type { searchForum } from '@/posts/postListApi';

import { toCafeHeading, toCafeListItem, getCafes, isCafeMember, getCafePosts } from '../community/cafes';
import { createViewerFilter, getListedPosts, type Post } from '../community/posts';
import type { CafeRecord } from '../community/records';
import { CAFE_STATE } from '../community/store';
import { toPostSummary } from '../community/summaries';
import { answerWithData, createRoute, type Answer, type Feature, type ServiceRequest } from '../http';
import { findSignedInMember, createMemberRoute, type Member } from '../members';
import { selectPageItems } from '../paging';

const CAFES_PER_PAGE = 20;
const PREVIEWED_CAFES = 3;
const PREVIEWED_POSTS = 2;
const HOT_POSTS = 5;

/** The cafes that lists show, the largest first. Hidden cafes and those that the viewer has reported are left out. */
function getListedCafes(request: ServiceRequest): CafeRecord[] {
  const viewer = findSignedInMember(request);
  return getCafes(request)
    .filter(
      ({ state, reportedBy }) => state !== CAFE_STATE.hidden && !(viewer && reportedBy?.includes(viewer.id)),
    )
    .sort((one, other) => other.memberCount! - one.memberCount!);
}

/** A list item with `is_joined`, for the app's join button. Closed cafes lack the field: nobody can join them. */
const toJoinableCafeItem = (request: ServiceRequest, cafe: CafeRecord) => ({
  ...toCafeListItem(request, cafe),
  ...(cafe.state !== CAFE_STATE.closed && { is_joined: isCafeMember(findSignedInMember(request), cafe) }),
});

/** The cafes that the member has joined. Those that the member owns come first. */
function getJoinedCafes(member: Member, request: ServiceRequest): CafeRecord[] {
  const rank = ({ ownerId }: CafeRecord) => (ownerId === member.id ? 0 : 1);
  return getListedCafes(request)
    .filter((cafe) => isCafeMember(member, cafe))
    .sort((one, other) => rank(one) - rank(other));
}

/** A cafe with its latest posts, without those that the viewer has blocked or reported. */
const toCafePreview = (request: ServiceRequest, cafe: CafeRecord): JoinedCafePreview => ({
  ...toCafeHeading(request, cafe),
  contents_list: getCafePosts(request, cafe)
    .filter(({ hiddenByReports }) => !hiddenByReports)
    .filter(createViewerFilter(findSignedInMember(request)))
    .slice(0, PREVIEWED_POSTS)
    .map(({ type, id, title, created }) => ({ type, id_contents: id, title, created })),
});

function showJoinedCafes(member: Member, request: ServiceRequest): Answer {
  const joined = getJoinedCafes(member, request);
  return answerWithData<typeof fetchAllMyCafeList>(
    joined.map((cafe) => toCafeListItem(request, cafe)),
    { total_count: joined.length },
  );
}

function showJoinedCafePreviews(member: Member, request: ServiceRequest): Answer {
  const joined = getJoinedCafes(member, request);
  return answerWithData<typeof fetchMyCafeListPreview>(
    joined.slice(0, PREVIEWED_CAFES).map((cafe) => toCafePreview(request, cafe)),
    { total_count: joined.length },
  );
}

const showCafes = (request: ServiceRequest, cafes: CafeRecord[]) =>
  answerWithData<typeof searchForum>(...selectPageItems(request, cafes, CAFES_PER_PAGE, toJoinableCafeItem));

/** Lists the cafes whose name or introduction contains every word of the search text. */
function searchCafes(request: ServiceRequest): Answer {
  const words = request.query.get('search_keyword')?.toLowerCase().match(/\S+/g) ?? [];
  const found = getListedCafes(request).filter(({ title, description }) =>
    words.every((word) => `${title}\n${description}`.toLowerCase().includes(word)),
  );
  return showCafes(request, found);
}

/** Lists the posts of all cafes with the most likes and comments. */
function showHotCafePosts(request: ServiceRequest): Answer {
  const cafeIds = getListedCafes(request).map(({ id }) => id);
  const countReactions = ({ likeCount, replyCount }: Post) => likeCount + replyCount;
  const posts = getListedPosts(request)
    .filter(({ cafeId, notice }) => cafeIds.includes(cafeId) && !notice)
    .filter(createViewerFilter(findSignedInMember(request)))
    .sort((one, other) => countReactions(other) - countReactions(one));
  return answerWithData<typeof fetchCafeHotContentsPreviewList>(
    posts.slice(0, HOT_POSTS).map((post) => toPostSummary(request, post)),
  );
}

export const cafeLists: Feature = [
  createRoute('main', 'GET', 'v7.2/forums/user-forum', (request) =>
    showCafes(request, getListedCafes(request)),
  ),
  createRoute('main', 'GET', 'v7.2/forums/user-forum/search', searchCafes),
  createMemberRoute('main', 'GET', 'v7.2/forums/user-forum/joined', showJoinedCafes),
  createMemberRoute('main', 'GET', 'v7.2/forums/user-forum/joined/preview', showJoinedCafePreviews),
  createRoute('main', 'GET', 'v7.2/forums/user-forum/contents/hot/preview', showHotCafePosts),
];
