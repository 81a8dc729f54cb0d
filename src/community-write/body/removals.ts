import type { UnknownAction } from '@reduxjs/toolkit';

import { getStore } from '@/core/state/store';
import { handleImageDataCloseAction, handleLinkPreviewerCloseAction } from '@/posts/editorSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';

/**
 * Dispatches an action that removes a photo or a link. The action also removes the text below if it is empty in the
 * store. So this first stores what the user has just typed.
 */
function storeInputsAndDispatch(action: UnknownAction): void {
  flushPendingInputs();
  getStore().dispatch(action);
}

export const removePhoto = (key: number) => storeInputsAndDispatch(handleImageDataCloseAction(key));
export const removeLink = (key: number) => storeInputsAndDispatch(handleLinkPreviewerCloseAction(key));
