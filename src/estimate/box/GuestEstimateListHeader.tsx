import { useNavigation } from '@react-navigation/native';

import { routeActions } from '@/core/navigation/navigation';
import { MAIN, RECOMMEND, TAB_RECOMMEND } from '@/core/navigation/routeNames';
import { handleCleanUpAction } from '@/core/session/authSlice';
import { useAppDispatch } from '@/core/state/store';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

const HOME = {
  screen: TAB_RECOMMEND,
  params: { screen: RECOMMEND, params: { from: 'mypage_estimate' } },
} as const;

export function GuestEstimateListHeader() {
  const navigation = useNavigation();
  const dispatch = useAppDispatch();

  function leave(): void {
    dispatch(handleCleanUpAction());
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.dispatch(routeActions.replace(MAIN, HOME));
  }

  return <ScreenHeader title="비회원 견적함" isBorderBottom handleLeftClick={leave} />;
}
