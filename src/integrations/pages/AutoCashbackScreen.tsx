/*
 * Opens the cashback page at its base address, because `path` is empty, and adds handlers for
 * sharing and for selling a car to those of the member screen.
 */
import { navigate } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';

import { AutoCashbackMemberScreen } from './AutoCashbackMemberScreen';
import { getSellMyCarParams } from './sellMyCar';
import { sharePage } from './sharePage';

/** Explains the cashback that buyers of certain Korean cars get. */
export default function AutoCashbackScreen() {
  return (
    <AutoCashbackMemberScreen
      path=""
      targets={{
        share: sharePage,
        // Unlike the button in the success popup, this doesn't pop the cashback screen first.
        sellMyCar: () => navigate(WEB, getSellMyCarParams()),
      }}
    />
  );
}
