import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { handleContentUpdateAction, handleWriteSubmitAction } from '@/posts/editorSlice';

/** While the post is on its way, as a new one or as an edit. */
export const useIsSendingPost = () =>
  [useIsRunning(handleWriteSubmitAction), useIsRunning(handleContentUpdateAction)].some(Boolean);
