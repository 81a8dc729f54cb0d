import { useNavigation } from '@react-navigation/native';

import { routeActions } from '@/core/navigation/navigation';
import { MAIN } from '@/core/navigation/routeNames';

/**
 * Returns a function that goes back to the previous screen. If there is none, because a link has opened this screen
 * directly, the function runs `fallbackAction`. By default, that replaces this screen by the home screen.
 */
export function useGoBack(fallbackAction = routeActions.replace(MAIN)): () => void {
  const navigation = useNavigation();
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.dispatch(fallbackAction);
  };
}
