import type { fetchCommunityDetailData, fetchCommunityDetailHotData } from '@/posts/communityDetailApi';

import { NO_SUCH_POST, createCommunityPostRoute, POST_PATH } from '../community/communityPostRoute';
import { toPostDetail } from '../community/details';
import { findPost, createViewerFilter, getReadablePosts, toPost, getVotedGradeIds } from '../community/posts';
import type { PostRecord, Vote } from '../community/records';
import { findCafe, addReport, setLike, updateIdList } from '../community/store';
import { toPostSummary } from '../community/summaries';
import { DONE, answerWithData, createRoute, refuse, type Feature, type ServiceRequest } from '../http';
import { findSignedInMember } from '../members';
import { createServiceState } from '../memory';

const HOT_COUNT = 10;

/** The views that are counted already, each as the post's id and the member's id. */
const countedViewsOf = createServiceState(() => new Set<string>());

/** Counts each member only once, because the app reloads a post whenever the user comes back to its screen. */
function countView(request: ServiceRequest, post: PostRecord): void {
  const view = `${post.id} ${findSignedInMember(request)?.id}`;
  if (!countedViewsOf(request).has(view)) post.viewCount += 1;
  countedViewsOf(request).add(view);
}

/**
 * Adds a member's vote for one of the two cars, or removes it if `isGiven` is false. A member has only one vote, so a
 * vote for one car removes the earlier vote for the other. `side` is 1 for the first car and 2 for the second.
 */
function setVote(vote: Vote, memberId: number, side: number, isGiven: boolean): void {
  const changeCount = (changedSide: number, change: number) => {
    vote[changedSide === 1 ? 'firstCount' : 'secondCount'] += change;
  };
  const earlierSide = vote.votedBy[memberId];
  if (!isGiven && earlierSide !== side) return;

  if (earlierSide) changeCount(earlierSide, -1);
  delete vote.votedBy[memberId];
  if (!isGiven) return;

  changeCount(side, 1);
  vote.votedBy[memberId] = side;
}

/** Shows a post, and handles likes, votes and reports of its readers. */
export const postReading: Feature = [
  createRoute('main', 'GET', POST_PATH, (request) => {
    const post = findPost(request, request.params.id);
    if (!post) return NO_SUCH_POST;
    countView(request, post);
    return answerWithData<typeof fetchCommunityDetailData>(
      toPostDetail(request, toPost(request, post), findSignedInMember(request)),
    );
  }),

  createRoute('main', 'GET', `${POST_PATH}/hot`, (request) =>
    answerWithData<typeof fetchCommunityDetailHotData>(
      getReadablePosts(request)
        .filter(({ hot, id }) => hot && id !== Number(request.params.id))
        .filter(createViewerFilter(findSignedInMember(request)))
        .slice(0, HOT_COUNT)
        .map((post) => toPostSummary(request, post)),
    ),
  ),

  createCommunityPostRoute('POST', `${POST_PATH}/like`, ({ member, post, body }) => {
    setLike(post, member.id, body.is_like === 'Y');
    return DONE;
  }),

  createCommunityPostRoute('POST', `${POST_PATH}/push`, ({ member, post, body }) => {
    post.followerIds = updateIdList(post.followerIds, member.id, body.push === 'Y');
    return DONE;
  }),

  createCommunityPostRoute('POST', `${POST_PATH}/report`, ({ request, member, post }) => {
    if (post.memberId === member.id) return refuse(400, '자신의 글은 신고할 수 없습니다.');
    addReport(post, member.id, findCafe(request, post.cafeId));
    return DONE;
  }),

  createCommunityPostRoute('POST', `${POST_PATH}/vs_vote`, ({ member, post, body }) => {
    const side = getVotedGradeIds(post).indexOf(Number(body.id_cargrade)) + 1;
    if (!post.vote || !side) return refuse(400, '투표할 수 없는 차량입니다.');
    setVote(post.vote, member.id, side, body.is_vote === 'Y');
    return DONE;
  }),
];
