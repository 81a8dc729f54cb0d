/*
 * Loads the thread of an edited comment and compares the published comment with the version that
 * the edit started from. The query fetches the thread, the effect passes it on, and `compare`
 * updates the draft in the store or asks the writer.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';

import { getStore } from '@/core/state/store';
import { askWhichOne } from '@/posts/askWhichOne';
import {
  contentOf,
  findComment,
  isIdleEdit,
  isSameContent,
  type CommentDraft,
  type EditedComment,
} from '@/posts/commentDrafts';
import { fetchCommentDetailData, type PostKey } from '@/posts/communityDetailApi';
import { handleCommentChangeAction } from '@/posts/communityDetailSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import type { CommentPage } from '@/posts/types';

/** An edit may outlast the app. If its comment has changed since, its writer is asked which one to go on with. */
export function useEditedComment(post: PostKey, draftKey: string, edited?: EditedComment): void {
  // A reply is found through its main comment, and a main comment is its own root.
  const rootId = edited?.rootId ?? edited?.id;
  const { data: thread } = useQuery({
    queryKey: ['editedComment', post.id, rootId],
    queryFn: () => fetchCommentDetailData({ ...post, commentId: rootId }),
    enabled: rootId !== undefined,
    gcTime: 0,
  });

  const compare = useEffectEvent(({ infos }: CommentPage) => {
    // The newest letters may not be in the store yet, and the draft is read from there next.
    flushPendingInputs();
    const { dispatch, getState } = getStore();
    const draft = getState().communityDetail.commentDrafts[draftKey];
    const published = draft?.edited && findComment(infos, draft.edited.id);
    if (!published || isSameContent(published, draft.edited!)) return;
    // Both choices make the published version the new starting point, so the same change is not
    // asked about twice.
    const goOn = (content?: Partial<CommentDraft>) =>
      dispatch(handleCommentChangeAction({ draftKey, change: { ...content, edited: published } }));
    const takePublished = () => goOn(contentOf(published));
    // An untouched edit has nothing to lose, so it takes the published text without a question.
    if (isIdleEdit(draft) || isSameContent(published, draft)) takePublished();
    else askWhichOne({ thing: '댓글이', takePublished, takeOwn: () => goOn() });
  });

  useEffect(() => {
    if (thread) compare(thread);
  }, [thread]);
}
