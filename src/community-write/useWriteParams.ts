import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';

const toWholeNumber = (value: unknown) => (/^\d+$/.test(String(value)) ? Number(value) : undefined);

/** The write screen's parameters. A link delivers the numbers as text, or any other text in their place. */
export function useWriteParams() {
  const params = useRouteParams<'CommunityWrite'>();
  return {
    ...params,
    type: toWholeNumber(params.type),
    forumId: toWholeNumber(params.forumId),
    editedId: toWholeNumber(params.editedId),
  };
}

/** The board or cafe that the post goes to. That of a continued draft is where it was begun, not that of the route. */
export const useForumId = () => useAppSelector(({ community }) => community.forumId || undefined);
