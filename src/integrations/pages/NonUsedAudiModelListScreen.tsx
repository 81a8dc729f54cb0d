import { useRoute, type RouteProp } from '@react-navigation/native';

import { CertifiedCarPage } from './CertifiedCarPage';
import { sendAirbridgeEvent, sendBrazeEvent } from './PartnerPage';

type ModelRoute = RouteProp<{ NonUsedAudiModelList: { id: number | string } }, 'NonUsedAudiModelList'>;

export default function NonUsedAudiModelListScreen() {
  const { id } = useRoute<ModelRoute>().params;
  return (
    <CertifiedCarPage
      path={`/model/${id}`}
      isDark
      targets={{ airbridge: sendAirbridgeEvent(), braze: sendBrazeEvent }}
    />
  );
}
