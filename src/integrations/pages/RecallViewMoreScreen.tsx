import { useRoute, type RouteProp } from '@react-navigation/native';

import { ReadOnlyPage } from './ReadOnlyPage';

type RecallRoute = RouteProp<
  { RecallViewMore: { contentId?: number | string } | undefined },
  'RecallViewMore'
>;

/** The whole notice of a recall, opened from its post. */
export default function RecallViewMoreScreen() {
  const { params } = useRoute<RecallRoute>();
  return (
    <ReadOnlyPage
      path={`recall?id_contents=${params?.contentId}`}
      title="리콜 상세 정보"
      viewEvent="view_recall_detail"
    />
  );
}
