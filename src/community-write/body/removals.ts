import type { UnknownAction } from '@reduxjs/toolkit';

import { getStore } from '@/core/state/store';
import { handleImageDataCloseAction, handleLinkPreviewerCloseAction } from '@/posts/editorSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';

/** Stores what the user has just typed, and then dispatches an action that removes a photo or a link. */
function storeTypedTextAndDispatch(action: UnknownAction): void {
  // The action also removes the text below the photo or link if this text is empty in the store.
  flushPendingInputs();
  getStore().dispatch(action);
}

export const removePhoto = (key: number) => storeTypedTextAndDispatch(handleImageDataCloseAction(key));
export const removeLink = (key: number) => storeTypedTextAndDispatch(handleLinkPreviewerCloseAction(key));
