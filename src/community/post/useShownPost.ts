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
 * The store has room for one post. While that is the post of this screen, returns the stored value. While it is another
 * post, returns the last value that the store had for this screen. `name` must be unique on the screen.
 */
function useValueOfThisScreen<Value>(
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
 * Returns the post that the screen shows. Check `isLoaded` before you change the post in the store: it is false while
 * the store has another post.
 */
export function useShownPost(contentId: IdParam) {
  const storedPost = useAppSelector(selectStoredPost, isEqualApartFromLike);
  const isLoaded = isLoadedPost(storedPost, contentId);
  const post = useValueOfThisScreen('post', storedPost as ShownPost, isLoaded);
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
  const post = useValueOfThisScreen('like', storedPost, isLoadedPost(storedPost, contentId));
  return { isLiked: post?.is_like === 'Y', count: post?.like_cnt };
}

/** For each list in the store: the field that is true while it loads, and the field with the error of its last load. */
const REQUEST_FIELDS = {
  commentData: ['isCommentDataFetching', 'commentErrorData'],
  bestCommentData: ['isBestCommentDataFetching', 'bestCommentErrorData'],
  communityDetailHotData: ['isCommunityDetailHotDataFetching', 'communityDetailHotErrorData'],
} as const;

const hasFields = (record: object) => Object.keys(record).length > 0;

/** Returns one of the lists below the post. `list` is undefined until it is loaded. */
export function useListBelowPost<Field extends keyof typeof REQUEST_FIELDS>(
  field: Field,
  contentId: IdParam,
) {
  const [fetchingField, errorField] = REQUEST_FIELDS[field];
  const storedList: CommunityDetailState[Field] = useAppSelector((state) => state.communityDetail[field]);
  const state = useAppSelector(({ communityDetail: detail }) => {
    const isOfOtherPost = detail.commentedPostId !== Number(contentId);
    if (isOfOtherPost) return 'foreign';
    if (hasFields(detail[field])) return 'answered';
    // `error` is an empty object before the first load, and null while a load runs and after a success.
    const error = detail[errorField];
    const hasNotBegun = error && !hasFields(error);
    if (hasNotBegun || detail[fetchingField]) return 'loading';
    // Without an error, the server has answered, and the list is empty.
    return error ? 'failed' : 'answered';
  });
  const list = useValueOfThisScreen(field, storedList, state === 'answered');
  // If a reload fails, the screen still shows the earlier list, and no error.
  return { list, hasFailed: state === 'failed' && !list };
}

/** Returns the comment with its replies. Undefined until they are loaded. */
export function useShownThread(commentId: IdParam) {
  const storedThread = useAppSelector((state) => state.communityDetail.commentDetailData);
  const isThisThread = useAppSelector((state) => state.communityDetail.threadId === Number(commentId));
  return useValueOfThisScreen('thread', storedThread, isThisThread && !!storedThread.infos);
}
