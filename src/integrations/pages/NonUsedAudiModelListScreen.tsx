/*
 * Puts the route's `id` into the path `/model/<id>` of the hosted car page, and passes the page's
 * `airbridge` and `braze` messages on to analytics.
 */
import { toPathSegment } from '@/core/api/urlParts';
import { useRouteParams } from '@/core/navigation/useRouteParams';

import { CertifiedCarPage } from './CertifiedCarPage';
import { createAirbridgeHandler, sendBrazeEvent } from './PartnerPage';

/** Lists the certified used cars of one model. */
export default function NonUsedAudiModelListScreen() {
  const { id } = useRouteParams<'NonUsedAudiModelList'>();
  return (
    <CertifiedCarPage
      path={`/model/${toPathSegment(id)}`}
      isDark
      targets={{ airbridge: createAirbridgeHandler(), braze: sendBrazeEvent }}
    />
  );
}
