import { logAction } from '@/core/analytics/logAction';
import type { BoardKind } from '@/posts/postFacts';

type Event = readonly [name: string, action: string];

const VS_TAG = 'VS차량비교 차량태그 클릭';
const CAR_TAG = '차량태그 클릭';

/** The analytics events of taps on a post, for each board. Some taps have no event on some boards. */
const POST_EVENTS = {
  back: {
    community: ['community_post_back_click', '뒤로가기'],
    cafe: ['cafe_detail_post_back_click', '뒤로가기'],
    partner: ['ridarazadi_post_detail_back_click', 'zerur 게시글 뒤로가기 클릭'],
  },
  alarmOn: {
    community: ['community_post_noti_click', '관심글 등록'],
    cafe: ['cafe_detail_post_noti_click', '관심글 등록'],
  },
  alarmOff: {
    community: ['community_post_noti_click', '관심글 해제'],
    cafe: ['cafe_detail_post_noti_click', '관심글 해제'],
  },
  like: {
    community: ['community_post_like_click', '좋아요'],
    cafe: ['cafe_detail_post_like_click', '좋아요'],
    partner: ['ridarazadi_post_detail_like_click', 'zerur 게시글 좋아요 클릭'],
  },
  share: {
    community: ['community_post_share_click', '공유하기'],
    cafe: ['cafe_detail_post_share_click', '공유하기'],
    partner: ['ridarazadi_post_detail_share_click', 'zerur 게시글 공유 클릭'],
  },
  commentLike: {
    community: ['community_post_comment_like_click', '댓글 좋아요'],
    cafe: ['cafe_detail_post_comment_like_click', '댓글 좋아요'],
  },
  commentDetail: {
    community: ['community_post_comment_detail_click', '댓글 상세'],
    cafe: ['cafe_detail_post_comment_click', '댓글 상세'],
  },
  commentUpload: {
    community: ['community_post_comment_upload_click', '댓글 작성완료 클릭'],
    cafe: ['cafe_detail_post_comment_upload_click', '댓글 작성완료 클릭'],
  },
  carTag: {
    community: ['community_post_car_detail_click', CAR_TAG],
    cafe: ['cafe_detail_post_car_click', CAR_TAG],
    partner: ['ridarazadi_post_detail_click', CAR_TAG],
  },
  vsTag: {
    community: ['community_post_vs_detail_click', VS_TAG],
    cafe: ['cafe_detail_post_vs_click', VS_TAG],
    partner: ['ridarazadi_post_detail_click', CAR_TAG],
  },
  vote: {
    community: ['community_post_vs_click', 'VS차량비교 투표 클릭'],
    cafe: ['cafe_detail_post_vs_click', 'VS차량비교 투표 클릭'],
  },
  voteResult: {
    community: ['community_post_vs_result_click', 'VS차량비교 투표 결과 클릭'],
    cafe: ['cafe_detail_post_vs_result_click', 'VS차량비교 투표 결과 클릭'],
  },
} satisfies Record<string, Partial<Record<BoardKind, Event>>>;

type Tap = keyof typeof POST_EVENTS;

/** Logs what the user has tapped on a post. `from` names the list in which the user has found the post. */
export function logPostTap(tap: Tap, board: BoardKind | undefined, from?: string): void {
  const events: Partial<Record<BoardKind, Event>> = POST_EVENTS[tap];
  const event = board && events[board];
  if (!event) return;
  // Only the events of the community's own board have the field `from`.
  const containsFrom = board === 'community' && from !== undefined;
  logAction(...event, containsFrom ? { from } : undefined);
}

/**
 * Translates the route parameter `from` into a label for analytics: the list of related posts in which the user has
 * found this post. The label is empty if the user has opened the post from elsewhere.
 */
export function getRelatedListLabel(from = ''): string {
  if (from.includes('related_article_list_HOT')) return 'HOT글 숏컷';
  return from.includes('related_article_list_BEST') ? '주간 인기글' : '';
}
