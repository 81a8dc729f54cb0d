import { useRouteParams } from '@/core/navigation/useRouteParams';

import { ReadOnlyPage } from './ReadOnlyPage';

/** The full text of a recall notice. A community post about the recall opens this screen. */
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
