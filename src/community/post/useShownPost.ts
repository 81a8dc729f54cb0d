import { shallowEqual } from 'react-redux';

import { useRetainedState } from '@/core/state/retainedState';
import { useAppSelector, type RootState } from '@/core/state/store';
import type { CommunityDetailState } from '@/posts/communityDetailState';
import { getPostState, isSamePost } from '@/posts/postFacts';
import type { CommunityPost, IdParam } from '@/posts/types';

// The store has room for one post, but several posts can be open on top of each other. So each screen also saves its
// own post. When the user goes back to a covered post, it is shown at once, with the same scroll position.

/**
 * Returns `storedValue`, a value from the store, while it belongs to the post of this screen. While the store has
 * another post, returns the last value that belonged to this screen. It is saved under `name`.
 */
function useLastValueOfThisScreen<Value>(
  name: string,
  storedValue: Value,
  isOfThisScreen: boolean,
): Value | undefined {
  const [savedValue, saveValue] = useRetainedState<Value | undefined>(name, undefined);
  if (isOfThisScreen && savedValue !== storedValue) saveValue(storedValue);
  return isOfThisScreen ? storedValue : savedValue;
}

type StoredPost = Partial<CommunityPost>;

const selectStoredPost = (state: RootState): StoredPost => state.communityDetail.communityDetailData;

/** The post without its likes. Get these from `useShownLike`, so that a like doesn't render the whole post again. */
export type ShownPost = Omit<CommunityPost, 'is_like' | 'like_cnt'>;

const isEqualApartFromLike = (before: StoredPost, after: StoredPost) =>
  before === after || shallowEqual({ ...before, is_like: after.is_like, like_cnt: after.like_cnt }, after);

/**
 * Returns the post that the screen shows. `isLoaded` is true if the store has this post, and false if it has another
 * one. So check it before you change the post in the store.
 */
export function useShownPost(contentId: IdParam) {
  const storedPost = useAppSelector(selectStoredPost, isEqualApartFromLike);
  const isLoaded = isSamePost(storedPost, contentId);
  const post = useLastValueOfThisScreen('post', storedPost as ShownPost, isLoaded);
  // After a broken link, both IDs are NaN. `Object.is` treats them as equal, unlike `===`.
  const wasNotFound = useAppSelector(
    ({ communityDetail: detail }) =>
      Object.is(detail.commentedPostId, Number(contentId)) &&
      detail.communityDetailErrorData?.response?.status === 404,
  );
  return { post, isLoaded, state: wasNotFound ? 'deleted' : getPostState(post ?? {}) };
}

/** Returns the number of the post's likes, and whether the user likes the post. */
export function useShownLike(contentId: IdParam) {
  const storedPost = useAppSelector(selectStoredPost);
  const post = useLastValueOfThisScreen('like', storedPost, isSamePost(storedPost, contentId));
  return { isLiked: post?.is_like === 'Y', count: post?.like_cnt };
}

/** For each list in the store: the field that is true while it loads, and the field with the error of its last load. */
const REQUEST_FIELDS = {
  commentData: ['isCommentDataFetching', 'commentErrorData'],
  bestCommentData: ['isBestCommentDataFetching', 'bestCommentErrorData'],
  communityDetailHotData: ['isCommunityDetailHotDataFetching', 'communityDetailHotErrorData'],
} as const;

const hasFields = (record: object) => Object.keys(record).length > 0;

/** Says how far the request for one of the lists has come. */
function getRequestState(
  detail: CommunityDetailState,
  field: keyof typeof REQUEST_FIELDS,
  contentId: IdParam,
): 'otherPost' | 'loading' | 'loaded' | 'failed' {
  if (detail.commentedPostId !== Number(contentId)) return 'otherPost'; // The store has the list of another post.
  if (hasFields(detail[field])) return 'loaded';
  const [fetchingField, errorField] = REQUEST_FIELDS[field];
  // An empty object: not requested yet. Null: the request is pending or was successful.
  const error = detail[errorField];
  const hasNotBegun = error && !hasFields(error);
  if (hasNotBegun || detail[fetchingField]) return 'loading';
  return error ? 'failed' : 'loaded'; // A list can be loaded and empty.
}

/** Returns one of the lists below the post. `list` is undefined until it is loaded. */
export function useListBelowPost<Field extends keyof typeof REQUEST_FIELDS>(
  field: Field,
  contentId: IdParam,
) {
  const storedList: CommunityDetailState[Field] = useAppSelector((state) => state.communityDetail[field]);
  const state = useAppSelector(({ communityDetail }) => getRequestState(communityDetail, field, contentId));
  const list = useLastValueOfThisScreen(field, storedList, state === 'loaded');
  // If a reload fails, the screen still shows the earlier list, and no error.
  return { list, hasFailed: state === 'failed' && !list };
}

/** Returns the comment with its replies. Undefined until they are loaded. */
export function useShownThread(commentId: IdParam) {
  const storedThread = useAppSelector((state) => state.communityDetail.commentDetailData);
  const isThisThread = useAppSelector((state) => state.communityDetail.threadId === Number(commentId));
  return useLastValueOfThisScreen('thread', storedThread, isThisThread && !!storedThread.infos);
}
