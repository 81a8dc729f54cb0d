import { useNavigation } from '@react-navigation/native';

/** Returns a function that closes the screen, unless it is the only one. */
export function useGoBackIfPossible(): () => void {
  const navigation = useNavigation();
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
  };
}
