import { toPathSegment } from '@/core/api/urlParts';
import { useRouteParams } from '@/core/navigation/useRouteParams';

import { CertifiedCarPage } from './CertifiedCarPage';
import { sendAirbridgeEvent, sendBrazeEvent } from './PartnerPage';

export default function NonUsedAudiModelListScreen() {
  const { id } = useRouteParams<'NonUsedAudiModelList'>();
  return (
    <CertifiedCarPage
      path={`/model/${toPathSegment(id)}`}
      isDark
      targets={{ airbridge: sendAirbridgeEvent(), braze: sendBrazeEvent }}
    />
  );
}
