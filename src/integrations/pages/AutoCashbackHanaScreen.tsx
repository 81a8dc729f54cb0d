import { useRouteParams } from '@/core/navigation/useRouteParams';

import { AutoCashbackPage } from './AutoCashbackPage';

/** How the card firm's own instalments work. */
export default function AutoCashbackHanaScreen() {
  const { from = '' } = useRouteParams();
  return <AutoCashbackPage path="/hana" title="하나카드 오토카드할부 안내" from={from} />;
}
