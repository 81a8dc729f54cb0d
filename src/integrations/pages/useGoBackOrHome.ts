import { useNavigation } from '@react-navigation/native';

import { routeActions } from '@/core/navigation/navigation';
import { MAIN, RECOMMEND, TAB_RECOMMEND } from '@/core/navigation/routeNames';

/** Returns a function that closes the screen. If no other screen is open below it, the home opens instead. */
export function useGoBackOrHome(): (from?: string) => void {
  const navigation = useNavigation();
  return (from) => {
    const params = from === undefined ? undefined : { from };
    const home = { screen: TAB_RECOMMEND, params: { screen: RECOMMEND, params } } as const;
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.dispatch(routeActions.replace(MAIN, home));
  };
}
