import { useRouteParams } from '@/core/navigation/useRouteParams';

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
