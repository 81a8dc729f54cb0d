import { useRouteParams } from '@/core/navigation/useRouteParams';

import { ReadOnlyPage } from './ReadOnlyPage';

/** The whole notice of a recall, opened from its post. */
export default function RecallViewMoreScreen() {
  const { contentId } = useRouteParams<'RecallViewMore'>();
  return (
    <ReadOnlyPage
      path={`recall?id_contents=${encodeURIComponent(String(contentId))}`}
      title="리콜 상세 정보"
      viewEvent="view_recall_detail"
    />
  );
}
