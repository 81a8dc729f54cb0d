import { shallowEqual } from 'react-redux';

import { useRetainedState } from '@/core/state/retainedState';
import { useAppSelector, type RootState } from '@/core/state/store';
import type { CommunityDetailState } from '@/posts/communityDetailState';
import { getPostState, isLoadedPost } from '@/posts/postFacts';
import type { CommunityPost, IdParam } from '@/posts/types';

// Several posts can be open above each other, but the store has the data of only one post. So each screen saves the
// data of its post, and shows them while the store has another post. When the user returns to a covered screen, its
// content and its scroll position are unchanged.

/**
 * Returns the store's value if it belongs to the post of this screen. Otherwise returns the last value that did. `name`
 * must be unique on the screen.
 */
function useLastValueOfScreen<Value>(
  name: string,
  storeValue: Value,
  belongsToScreen: boolean,
): Value | undefined {
  const [savedValue, saveValue] = useRetainedState<Value | undefined>(name, undefined);
  if (belongsToScreen && savedValue !== storeValue) saveValue(storeValue);
  return belongsToScreen ? storeValue : savedValue;
}

type StoredPost = Partial<CommunityPost>;

const selectStoredPost = (state: RootState): StoredPost => state.communityDetail.communityDetailData;

/** The post without its likes, which `useShownLike` returns. So the whole post need not render again after a like. */
export type ShownPost = Omit<CommunityPost, 'is_like' | 'like_cnt'>;

const isEqualApartFromLike = (before: StoredPost, after: StoredPost) =>
  before === after || shallowEqual({ ...before, is_like: after.is_like, like_cnt: after.like_cnt }, after);

/**
 * Returns the post that the screen shows. `isLoaded` is true if the store has this post, too. Check this before an
 * action that changes the post in the store.
 */
export function useShownPost(contentId: IdParam) {
  const storedPost = useAppSelector(selectStoredPost, isEqualApartFromLike);
  const isLoaded = isLoadedPost(storedPost, contentId);
  const post = useLastValueOfScreen('post', storedPost as ShownPost, isLoaded);
  // `Object.is` is also true if both IDs are NaN, which happens after a broken link.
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
  const post = useLastValueOfScreen('like', storedPost, isLoadedPost(storedPost, contentId));
  return { isLiked: post?.is_like === 'Y', count: post?.like_cnt };
}

/** For each list in the store: the fields that say if it is loading, and why its last load has failed. */
const REQUEST_FIELDS = {
  commentData: ['isCommentDataFetching', 'commentErrorData'],
  bestCommentData: ['isBestCommentDataFetching', 'bestCommentErrorData'],
  communityDetailHotData: ['isCommunityDetailHotDataFetching', 'communityDetailHotErrorData'],
} as const;

const hasFields = (record: object) => Object.keys(record).length > 0;

/**
 * Returns one of the lists below the post. `list` is undefined until it is loaded. `hasFailed` is true if it could not
 * be loaded and there is no earlier list to show.
 */
export function useListBelowPost<Field extends keyof typeof REQUEST_FIELDS>(
  field: Field,
  contentId: IdParam,
) {
  const [fetchingField, errorField] = REQUEST_FIELDS[field];
  const storedList: CommunityDetailState[Field] = useAppSelector((state) => state.communityDetail[field]);
  const state = useAppSelector(({ communityDetail: detail }) => {
    const isOfOtherPost = detail.commentedPostId !== Number(contentId);
    if (isOfOtherPost) return 'foreign'; // The screen then shows the last list of its own post.
    if (hasFields(detail[field])) return 'answered';
    // `error` is an empty object before the first load, and null while a load runs and after a success.
    const error = detail[errorField];
    const hasNotBegun = error && !hasFields(error);
    if (hasNotBegun || detail[fetchingField]) return 'loading';
    // Without an error, the server has answered, and the list is empty.
    return error ? 'failed' : 'answered';
  });
  const list = useLastValueOfScreen(field, storedList, state === 'answered');
  return { list, hasFailed: state === 'failed' && !list };
}

/** Returns the comment with its replies. Undefined until they are loaded. */
export function useShownThread(commentId: IdParam) {
  const storedThread = useAppSelector((state) => state.communityDetail.commentDetailData);
  const isThisThread = useAppSelector((state) => state.communityDetail.threadId === Number(commentId));
  return useLastValueOfScreen('thread', storedThread, isThisThread && !!storedThread.infos);
}
