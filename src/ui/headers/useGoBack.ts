import { useNavigation } from '@react-navigation/native';

import { routeActions } from '@/core/navigation/navigation';
import { MAIN } from '@/core/navigation/routeNames';

/**
 * Returns a function that goes back. If a link has opened this screen directly, there is no previous screen. The
 * function then runs `fallbackAction`, which by default opens the home screen.
 */
export function useGoBack(fallbackAction = routeActions.replace(MAIN)): () => void {
  const navigation = useNavigation();
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.dispatch(fallbackAction);
  };
}
