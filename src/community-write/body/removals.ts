import type { UnknownAction } from '@reduxjs/toolkit';

import { getStore } from '@/core/state/store';
import { handleImageDataCloseAction, handleLinkPreviewerCloseAction } from '@/posts/editorSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';

/**
 * Dispatches an action that removes a photo or a link. Its reducer also removes the text block below if that block is
 * empty in the store. But inputs write to the store with a delay, so the typed texts must be stored first.
 */
function storeInputsAndDispatch(action: UnknownAction): void {
  flushPendingInputs();
  getStore().dispatch(action);
}

export const removePhoto = (key: number) => storeInputsAndDispatch(handleImageDataCloseAction(key));
export const removeLink = (key: number) => storeInputsAndDispatch(handleLinkPreviewerCloseAction(key));
