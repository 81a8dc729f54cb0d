import { useState } from 'react';

import { useAppSelector } from '@/core/state/store';
import type { CommunityDetailState } from '@/posts/communityDetailState';
import { isLoadedPost } from '@/posts/postFacts';
import type { CommunityPost, PostId } from '@/posts/types';

// All post screens of the stack share one slice, which holds the post in front. A covered screen goes on
// showing what it had, so the way back finds it whole and at the place where the reader left it.

function useLastOwn<Value>(value: Value, isOwn: boolean): Value | undefined {
  const [kept, keep] = useState<Value>();
  if (isOwn && kept !== value) keep(value);
  return isOwn ? value : kept;
}

/** `isLoaded` tells that the store holds this very post. Only then may an action work on the held one. */
export function useShownPost(contentId: PostId) {
  const held = useAppSelector((state) => state.communityDetail.communityDetailData);
  const isLoaded = isLoadedPost(held, contentId);
  return { post: useLastOwn(held as CommunityPost, isLoaded), isLoaded };
}

const FETCHING = {
  commentData: 'isCommentDataFetching',
  bestCommentData: 'isBestCommentDataFetching',
  communityDetailHotData: 'isCommunityDetailHotDataFetching',
} as const;

export const hasFields = (record: object) => Object.keys(record).length > 0;

/** One of the lists under the post. Nothing until its first answer. */
export function useShownList<Field extends keyof typeof FETCHING>(field: Field, contentId: PostId) {
  const list: CommunityDetailState[Field] = useAppSelector((state) => state.communityDetail[field]);
  const isOwn = useAppSelector(
    ({ communityDetail: detail }) =>
      detail.commentedPostId === Number(contentId) && (hasFields(detail[field]) || !detail[FETCHING[field]]),
  );
  return useLastOwn(list, isOwn);
}
