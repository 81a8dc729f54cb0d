import { navigate } from '@/core/navigation';
import { WEB } from '@/core/routeNames';
import { onShare } from '@/ui/share';

import { AutoCashbackMemberScreen } from './AutoCashbackMemberScreen';
import { getSellMyCarRoute } from './sellMyCar';

/** The benefit for buyers of certain domestic cars. */
export default function AutoCashbackScreen() {
  return (
    <AutoCashbackMemberScreen
      path=""
      targets={{
        share: ({ eventData }) => {
          if (eventData) void onShare({ url: String(eventData.url), title: eventData.message as string });
        },
        sellMyCar: () => navigate(WEB, getSellMyCarRoute()),
      }}
    />
  );
}
