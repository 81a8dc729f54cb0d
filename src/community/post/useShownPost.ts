import { shallowEqual } from 'react-redux';

import { useRetainedState } from '@/core/state/retainedState';
import { useAppSelector, type RootState } from '@/core/state/store';
import type { CommunityDetailState } from '@/posts/communityDetailState';
import { getPostState, isLoadedPost } from '@/posts/postFacts';
import type { CommunityPost, IdParam } from '@/posts/types';

// All post screens of the stack share one slice, which holds the post in front. A covered screen goes on
// showing what it had, so the way back finds it whole and at the place where the reader left it.

function useLastOwn<Value>(name: string, value: Value, isOwn: boolean): Value | undefined {
  const [kept, keep] = useRetainedState<Value | undefined>(name, undefined);
  if (isOwn && kept !== value) keep(value);
  return isOwn ? value : kept;
}

type Held = Partial<CommunityPost>;

const selectHeld = (state: RootState): Held => state.communityDetail.communityDetailData;

/** A post without its likes, which `useShownLike` tells. So a like renders what shows it, and not the whole post. */
export type ShownPost = Omit<CommunityPost, 'is_like' | 'like_cnt'>;

const isSameButForLike = (before: Held, after: Held) =>
  before === after || shallowEqual({ ...before, is_like: after.is_like, like_cnt: after.like_cnt }, after);

/** `isLoaded` tells that the store holds this very post. Only then may an action work on the held one. */
export function useShownPost(contentId: IdParam) {
  const held = useAppSelector(selectHeld, isSameButForLike);
  const isLoaded = isLoadedPost(held, contentId);
  const post = useLastOwn('post', held as ShownPost, isLoaded);
  const isMissing = useAppSelector(
    ({ communityDetail: detail }) =>
      Object.is(detail.commentedPostId, Number(contentId)) &&
      detail.communityDetailErrorData?.response?.status === 404,
  );
  return { post, isLoaded, state: isMissing ? 'deleted' : getPostState(post ?? {}) };
}

export function useShownLike(contentId: IdParam) {
  const held = useAppSelector(selectHeld);
  const post = useLastOwn('like', held, isLoadedPost(held, contentId));
  return { isLiked: post?.is_like === 'Y', count: post?.like_cnt };
}

const REQUEST = {
  commentData: ['isCommentDataFetching', 'commentErrorData'],
  bestCommentData: ['isBestCommentDataFetching', 'bestCommentErrorData'],
  communityDetailHotData: ['isCommunityDetailHotDataFetching', 'communityDetailHotErrorData'],
} as const;

const hasFields = (record: object) => Object.keys(record).length > 0;

/** One of the lists under the post. Nothing until its first answer: `hasFailed` tells that none has come. */
export function useShownList<Field extends keyof typeof REQUEST>(field: Field, contentId: IdParam) {
  const [fetching, error] = REQUEST[field];
  const held: CommunityDetailState[Field] = useAppSelector((state) => state.communityDetail[field]);
  const state = useAppSelector(({ communityDetail: detail }) => {
    if (detail.commentedPostId !== Number(contentId)) return 'foreign';
    if (hasFields(detail[field])) return 'answered';
    const failure = detail[error];
    // It is empty until the first load begins.
    if (detail[fetching] || (failure && !hasFields(failure))) return 'loading';
    return failure ? 'failed' : 'answered';
  });
  const list = useLastOwn(field, held, state === 'answered');
  return { list, hasFailed: state === 'failed' && !list };
}

/** An open thread. Nothing until its first answer. */
export function useShownThread(commentId: IdParam) {
  const held = useAppSelector((state) => state.communityDetail.commentDetailData);
  const isOwn = useAppSelector((state) => state.communityDetail.threadId === Number(commentId));
  return useLastOwn('thread', held, isOwn && !!held.infos);
}
