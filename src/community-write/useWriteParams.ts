import type { SelectionListState } from '@/cars/selectionListSlice';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';

import { hasForm } from './rules/submitRules';

const toWholeNumber = (value: unknown) => (/^\d+$/.test(String(value)) ? Number(value) : undefined);

/**
 * Returns the route parameters of the write screen. If they come from a link, its numbers are strings and may be
 * invalid. So this converts them to numbers, and leaves out invalid ones.
 */
export function useWriteParams() {
  const params = useRouteParams<'CommunityWrite'>();
  const type = toWholeNumber(params.type);
  const editedId = toWholeNumber(params.editedId);
  return {
    ...params,
    type: hasForm(type) ? type : undefined,
    // An edited post stays on its board or in its cafe. So this parameter is only for new posts.
    forumId: editedId ? undefined : toWholeNumber(params.forumId),
    editedId,
    subject: params.subject as SelectionListState | undefined,
  };
}

/**
 * The ID of the board or cafe in which the post will appear. It can differ from the route's `forumId`, because a
 * restored draft stays in the board or cafe for which it was written.
 */
export const useForumId = () => useAppSelector(({ community }) => community.forumId || undefined);
