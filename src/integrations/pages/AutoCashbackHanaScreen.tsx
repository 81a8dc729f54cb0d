import { useRouteParams } from '@/core/navigation/useRouteParams';

import { AutoCashbackPage } from './AutoCashbackPage';

/** Explains how to pay for a car by instalments with the Hana credit card. */
export default function AutoCashbackHanaScreen() {
  const { from = '' } = useRouteParams();
  return <AutoCashbackPage path="/hana" title="하나카드 오토카드할부 안내" from={from} />;
}
