import type { SelectionListState } from '@/cars/selectionListSlice';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';

import { hasForm } from './rules/submitRules';

const toWholeNumber = (value: unknown) => (/^\d+$/.test(String(value)) ? Number(value) : undefined);

/** Returns the route parameters of the write screen. In a link, numbers are texts, so this converts them. */
export function useWriteParams() {
  const params = useRouteParams<'CommunityWrite'>();
  const type = toWholeNumber(params.type);
  const editedId = toWholeNumber(params.editedId);
  return {
    ...params,
    type: hasForm(type) ? type : undefined,
    // This is the cafe of a new post. An edited post stays in its own cafe.
    forumId: editedId ? undefined : toWholeNumber(params.forumId),
    editedId,
    subject: params.subject as SelectionListState | undefined,
  };
}

/**
 * Returns the ID of the board or cafe in which the post will appear. A restored draft may be for another cafe than the
 * one from which the editor was opened.
 */
export const useForumId = () => useAppSelector(({ community }) => community.forumId || undefined);
