import { useRoute, type RouteProp } from '@react-navigation/native';

import { CertifiedCarPage } from './CertifiedCarPage';

type SalesRoute = RouteProp<
  { NonUsedAudiSales: { modelId: number | string; gradeId: number | string } },
  'NonUsedAudiSales'
>;

export default function NonUsedAudiSalesScreen() {
  const { modelId, gradeId } = useRoute<SalesRoute>().params;
  return <CertifiedCarPage path={`/sales/${modelId}/${gradeId}`} isDark />;
}
