import { useRouteParams } from '@/core/navigation/useRouteParams';

import { CertifiedCarPage } from './CertifiedCarPage';

export default function NonUsedAudiSalesScreen() {
  const { modelId, gradeId } = useRouteParams<{ modelId: number | string; gradeId: number | string }>();
  return <CertifiedCarPage path={`/sales/${modelId}/${gradeId}`} isDark />;
}
