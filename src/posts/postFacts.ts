import { FORUM_ID } from './forums';
import type { CommunityComment, CommunityPost, IdParam } from './types';

type HeldPost = Partial<CommunityPost>;

export const isSamePost = (post: { id_contents?: number }, id: IdParam) =>
  Number(post.id_contents) === Number(id);

/** The store keeps a post until the next one has arrived, so a screen must ask whether it is its own. */
export const isLoadedPost = (post: HeldPost, id: IdParam) => Boolean(post.title) && isSamePost(post, id);

export type BoardKind = 'community' | 'partner' | 'cafe';

/** Nothing while no post is held. */
export function getBoardKind(post: HeldPost): BoardKind | undefined {
  if (Object.keys(post).length === 0) return undefined;
  if (post.forum?.id === FORUM_ID.FORUM_OF_ALL) return 'community';
  return post.forum?.id === FORUM_ID.PARTNER ? 'partner' : 'cafe';
}

export const hasVsPair = (post: HeldPost) => Boolean(post.tg1_id_cargrade && post.tg2_id_cargrade);

export const isCarTagged = ({ grades, models }: HeldPost) => Boolean(grades?.length || models?.length);

/** The `topic_tag` of a photo of the writer's own car. */
export const BEST_SHOT_TAG = '내차사진';

export const isBestShot = (post: HeldPost) => post.topic_tag === BEST_SHOT_TAG;

/** A post that was deleted after reports had hidden it counts as deleted. */
export function getPostState(post: HeldPost): 'open' | 'deleted' | 'hidden' {
  if (post.open_yn === 'N') return 'deleted';
  return post.report_delete_yn === 'Y' ? 'hidden' : 'open';
}

/** The comment itself, or one of its replies. */
export const flattenComments = (comments: CommunityComment[] = []) =>
  comments.flatMap((comment) => [comment, ...(comment.infos ?? [])]);
