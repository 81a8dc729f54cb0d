import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { handleContentUpdateAction, handleWriteSubmitAction } from '@/posts/editorSlice';

/** True while a new post or an edit is being sent. */
export const useIsSendingPost = () =>
  [useIsRunning(handleWriteSubmitAction), useIsRunning(handleContentUpdateAction)].some(Boolean);
