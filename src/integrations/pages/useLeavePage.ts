import { StackActions, useNavigation } from '@react-navigation/native';

import { MAIN, RECOMMEND, TAB_RECOMMEND } from '@/core/navigation/routeNames';

/** One step back. Where nothing lies behind, the home screen opens and is told which page was left. */
export function useLeavePage(): (from: string) => void {
  const navigation = useNavigation();
  return (from) => {
    const home = { screen: TAB_RECOMMEND, params: { screen: RECOMMEND, params: { from } } };
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.dispatch(StackActions.replace(MAIN, home));
  };
}
