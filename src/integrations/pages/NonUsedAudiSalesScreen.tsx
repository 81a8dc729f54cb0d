/*
 * Shows the dark hosted page for one grade of a model, with the model first in the path.
 */
import { toPathSegment } from '@/core/api/urlParts';
import { useRouteParams } from '@/core/navigation/useRouteParams';

import { CertifiedCarPage } from './CertifiedCarPage';

export default function NonUsedAudiSalesScreen() {
  const { modelId, gradeId } = useRouteParams<'NonUsedAudiSales'>();
  return <CertifiedCarPage path={`/sales/${toPathSegment(modelId)}/${toPathSegment(gradeId)}`} isDark />;
}
