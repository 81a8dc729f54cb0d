import { noSelections, type SelectionListState } from '@/cars/selectionListSlice';
import type { CarSelection } from '@/cars/types';
import { getStore } from '@/core/state/store';
import type { EditorState } from '@/posts/editorState';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import type { EditorPost } from '@/posts/postingApi';

/** All that the user has entered or chosen for the post in the editor: texts, photos, cars and more. */
export type PostInProgress = EditorState & Required<SelectionListState>;

export const toPostInProgress = ({ community, selectionList }: EditorPost) =>
  ({ ...noSelections, ...selectionList, ...community }) as PostInProgress;

/** Returns the post from the store, including what the user has just typed. */
export function readEditorPost(): EditorPost {
  flushPendingInputs();
  const { community, selectionList } = getStore().getState();
  return { community, selectionList };
}

/** Like `readEditorPost`, but returns all fields in one object. */
export const readPostInProgress = () => toPostInProgress(readEditorPost());

export const countEntries = (record: object) => Object.keys(record).length;

export const hasEntries = (record: object) => countEntries(record) > 0;

export const getCarName = ({ brand, model, grade }: CarSelection) =>
  [brand, model, grade].filter(Boolean).join(' ');
