import { useNavigation } from '@react-navigation/native';

import { routeActions } from '@/core/navigation/navigation';
import { MAIN } from '@/core/navigation/routeNames';

/** One step back; home, or where it is said, from a screen that was opened directly by a link. */
export function useGoBack(otherwise = routeActions.replace(MAIN)): () => void {
  const navigation = useNavigation();
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.dispatch(otherwise);
  };
}
