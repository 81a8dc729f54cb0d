import type {
  fetchAllMyCafeList,
  fetchCafeHotContentsPreviewList,
  fetchMyCafeListPreview,
} from '@/cafe/cafeQueryApi';
import type { JoinedCafePreview } from '@/cafe/types';
import type { searchForum } from '@/posts/postListApi';

import { cafeHeadingOf, cafeItemOf, cafesOf, hasJoined, postsIn } from '../community/cafes';
import { isWelcomeTo, listedPostsOf, type Post } from '../community/posts';
import type { CafeRecord } from '../community/records';
import { STATE } from '../community/store';
import { summaryOf } from '../community/summaries';
import { ok, on, type Answer, type Feature, type ServiceRequest } from '../http';
import { memberOf, onMember, type Member } from '../members';
import { paged } from '../paging';

const CAFES_PER_PAGE = 20;
const PREVIEWED_CAFES = 3;
const PREVIEWED_POSTS = 2;
const HOT_POSTS = 5;

/** The largest first. Left out are hidden cafes, and those that the viewer has reported. */
function listedCafesOf(request: ServiceRequest): CafeRecord[] {
  const viewer = memberOf(request);
  return cafesOf(request)
    .filter(({ state, reportedBy }) => state !== STATE.hidden && !(viewer && reportedBy?.includes(viewer.id)))
    .sort((one, other) => other.memberCount! - one.memberCount!);
}

/** The row of a closed cafe offers no button. */
const joinableItemOf = (request: ServiceRequest, cafe: CafeRecord) => ({
  ...cafeItemOf(request, cafe),
  ...(cafe.state !== STATE.closed && { is_joined: hasJoined(memberOf(request), cafe) }),
});

/** The member's own cafes first. */
function joinedCafesOf(member: Member, request: ServiceRequest): CafeRecord[] {
  const rank = ({ ownerId }: CafeRecord) => (ownerId === member.id ? 0 : 1);
  return listedCafesOf(request)
    .filter((cafe) => hasJoined(member, cafe))
    .sort((one, other) => rank(one) - rank(other));
}

const previewOf = (request: ServiceRequest, cafe: CafeRecord): JoinedCafePreview => ({
  ...cafeHeadingOf(request, cafe),
  contents_list: postsIn(request, cafe)
    .filter((post) => !post.hiddenByReports && isWelcomeTo(memberOf(request))(post))
    .slice(0, PREVIEWED_POSTS)
    .map(({ type, id, title, created }) => ({ type, id_contents: id, title, created })),
});

function listJoined(member: Member, request: ServiceRequest): Answer {
  const joined = joinedCafesOf(member, request);
  return ok<typeof fetchAllMyCafeList>(
    joined.map((cafe) => cafeItemOf(request, cafe)),
    { total_count: joined.length },
  );
}

function previewJoined(member: Member, request: ServiceRequest): Answer {
  const joined = joinedCafesOf(member, request);
  return ok<typeof fetchMyCafeListPreview>(
    joined.slice(0, PREVIEWED_CAFES).map((cafe) => previewOf(request, cafe)),
    { total_count: joined.length },
  );
}

const listCafes = (request: ServiceRequest, cafes: CafeRecord[]) =>
  ok<typeof searchForum>(...paged(request, cafes, CAFES_PER_PAGE, joinableItemOf));

/** The cafes whose name or introduction holds every word of the keyword. */
function search(request: ServiceRequest): Answer {
  const words = request.query.get('search_keyword')?.toLowerCase().match(/\S+/g) ?? [];
  const found = listedCafesOf(request).filter(({ title, description }) =>
    words.every((word) => `${title}\n${description}`.toLowerCase().includes(word)),
  );
  return listCafes(request, found);
}

function listHotPosts(request: ServiceRequest): Answer {
  const cafeIds = listedCafesOf(request).map(({ id }) => id);
  const heat = ({ likeCount, replyCount }: Post) => likeCount + replyCount;
  const posts = listedPostsOf(request)
    .filter(({ cafeId, notice }) => cafeIds.includes(cafeId) && !notice)
    .filter(isWelcomeTo(memberOf(request)))
    .sort((one, other) => heat(other) - heat(one));
  return ok<typeof fetchCafeHotContentsPreviewList>(
    posts.slice(0, HOT_POSTS).map((post) => summaryOf(request, post)),
  );
}

export const cafeLists: Feature = [
  on('main', 'GET', 'v7.2/forums/user-forum', (request) => listCafes(request, listedCafesOf(request))),
  on('main', 'GET', 'v7.2/forums/user-forum/search', search),
  onMember('main', 'GET', 'v7.2/forums/user-forum/joined', listJoined),
  onMember('main', 'GET', 'v7.2/forums/user-forum/joined/preview', previewJoined),
  on('main', 'GET', 'v7.2/forums/user-forum/contents/hot/preview', listHotPosts),
];
