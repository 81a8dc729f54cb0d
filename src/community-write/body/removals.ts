import type { UnknownAction } from '@reduxjs/toolkit';

import { getStore } from '@/core/state/store';
import { handleImageDataCloseAction, handleLinkPreviewerCloseAction } from '@/posts/editorSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';

/**
 * Removing a photo or a link also removes the text after it if that is empty in the store. So this first stores what
 * the user has just typed.
 */
function dispatchRemoval(action: UnknownAction): void {
  flushPendingInputs();
  getStore().dispatch(action);
}

export const removePhoto = (key: number) => dispatchRemoval(handleImageDataCloseAction(key));
export const removeLink = (key: number) => dispatchRemoval(handleLinkPreviewerCloseAction(key));
