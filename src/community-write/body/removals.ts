import type { UnknownAction } from '@reduxjs/toolkit';

import { getStore } from '@/core/state/store';
import { handleImageDataCloseAction, handleLinkPreviewerCloseAction } from '@/posts/editorSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';

/** A removal takes the empty text after the block along, so that text must really be empty. */
function remove(action: UnknownAction): void {
  flushPendingInputs();
  getStore().dispatch(action);
}

export const removePhoto = (key: number) => remove(handleImageDataCloseAction(key));
export const removeLink = (key: number) => remove(handleLinkPreviewerCloseAction(key));
