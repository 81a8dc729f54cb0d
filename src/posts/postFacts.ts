import { FORUM_ID } from './forums';
import type { CommunityComment, CommunityPost, IdParam } from './types';

/** The post in the store. It is an empty object until the first post is loaded. */
type StoredPost = Partial<CommunityPost>;

export const isSamePost = (post: { id_contents?: number }, id: IdParam) =>
  Number(post.id_contents) === Number(id);

export type BoardKind = 'community' | 'partner' | 'cafe';

/**
 * Returns where the post was published: on the service's own board, on its media partner's board or in a member's cafe.
 * Undefined while no post is loaded.
 */
export function getBoardKind(post: StoredPost): BoardKind | undefined {
  if (Object.keys(post).length === 0) return undefined;
  if (post.forum?.id === FORUM_ID.FORUM_OF_ALL) return 'community';
  if (post.forum?.id === FORUM_ID.PARTNER) return 'partner';
  return 'cafe';
}

/** True if the post asks its readers to vote for one of two cars. */
export const hasVsPair = (post: StoredPost) => Boolean(post.tg1_id_cargrade && post.tg2_id_cargrade);

export const isCarTagged = ({ grades, models }: StoredPost) => Boolean(grades?.length || models?.length);

/** The `topic_tag` of a post with a photo of the author's own car. */
export const BEST_SHOT_TAG = '내차사진';

export const isBestShot = (post: StoredPost) => post.topic_tag === BEST_SHOT_TAG;

/** A post is hidden after other members have reported it. If it was deleted as well, it counts as deleted. */
export function getPostState(post: StoredPost): 'open' | 'deleted' | 'hidden' {
  if (post.open_yn === 'N') return 'deleted';
  return post.report_delete_yn === 'Y' ? 'hidden' : 'open';
}

/**
 * Returns a count of the server after the user has changed it, such as the number of likes. If the server has not sent
 * the count, it stays unknown.
 */
export const changeCount = <Count>(count: Count, change: number): Count =>
  typeof count === 'number' ? (Math.max(0, count + change) as Count) : count;

/** Returns the comments and their replies in one list. */
export const flattenComments = (comments: CommunityComment[] = []) =>
  comments.flatMap((comment) => [comment, ...(comment.infos ?? [])]);
