import { useNavigation } from '@react-navigation/native';

import { routeActions } from '@/core/navigation/navigation';
import { MAIN } from '@/core/navigation/routeNames';

/**
 * Returns a function that goes back to the previous screen. A screen that was opened directly by a link has none, and
 * is replaced by the home screen then. `fallbackAction` can open another screen instead.
 */
export function useGoBack(fallbackAction = routeActions.replace(MAIN)): () => void {
  const navigation = useNavigation();
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.dispatch(fallbackAction);
  };
}
