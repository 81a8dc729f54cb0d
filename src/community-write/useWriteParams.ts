import type { SelectionListState } from '@/cars/selectionListSlice';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';

import { hasForm } from './rules/submitRules';

const toWholeNumber = (value: unknown) => (/^\d+$/.test(String(value)) ? Number(value) : undefined);

/** The write screen's parameters. A link delivers the numbers as text, or any other text in their place. */
export function useWriteParams() {
  const params = useRouteParams<'CommunityWrite'>();
  const type = toWholeNumber(params.type);
  const editedId = toWholeNumber(params.editedId);
  return {
    ...params,
    type: hasForm(type) ? type : undefined,
    // An edited post stays where it is.
    forumId: editedId ? undefined : toWholeNumber(params.forumId),
    editedId,
    subject: params.subject as SelectionListState | undefined,
  };
}

/** The board or cafe that the post goes to. That of a continued draft is where it was begun, not that of the route. */
export const useForumId = () => useAppSelector(({ community }) => community.forumId || undefined);
