import { navigate } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';

import { AutoCashbackMemberScreen } from './AutoCashbackMemberScreen';
import { getSellMyCarParams } from './sellMyCar';
import { sharePage } from './sharePage';

/** The benefit for buyers of certain domestic cars. */
export default function AutoCashbackScreen() {
  return (
    <AutoCashbackMemberScreen
      path=""
      targets={{
        share: sharePage,
        sellMyCar: () => navigate(WEB, getSellMyCarParams()),
      }}
    />
  );
}
