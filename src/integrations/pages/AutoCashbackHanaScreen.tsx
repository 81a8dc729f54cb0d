import { useRoute, type RouteProp } from '@react-navigation/native';

import { AutoCashbackPage } from './AutoCashbackPage';

type GuideRoute = RouteProp<{ AutoCashbackHana: { from?: string } | undefined }, 'AutoCashbackHana'>;

/** How the card firm's own instalments work. */
export default function AutoCashbackHanaScreen() {
  const { from = '' } = useRoute<GuideRoute>().params ?? {};
  return <AutoCashbackPage path="/hana" title="하나카드 오토카드할부 안내" from={from} />;
}
