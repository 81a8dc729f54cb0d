import { noSelections, type SelectionListState } from '@/cars/selectionListSlice';
import type { CarSelection } from '@/cars/types';
import { getStore } from '@/core/state/store';
import type { EditorState } from '@/posts/editorState';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import type { EditorPost } from '@/posts/postingApi';

/** All that has been typed and picked for a post, in one record. */
export type PostInProgress = EditorState & Required<SelectionListState>;

export const toPostInProgress = ({ community, selectionList }: EditorPost) =>
  ({ ...noSelections, ...selectionList, ...community }) as PostInProgress;

/** For the moment of a tap: the state of the last render lacks what was typed in the last 200 ms. */
export function readEditorPost(): EditorPost {
  flushPendingInputs();
  const { community, selectionList } = getStore().getState();
  return { community, selectionList };
}

export const readPostInProgress = () => toPostInProgress(readEditorPost());

export const countEntries = (record: object) => Object.keys(record).length;

export const hasEntries = (record: object) => countEntries(record) > 0;

export const getCarName = ({ brand, model, grade }: CarSelection) =>
  [brand, model, grade].filter(Boolean).join(' ');
