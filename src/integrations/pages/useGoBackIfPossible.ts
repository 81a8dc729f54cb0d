import { useNavigation } from '@react-navigation/native';

/** Returns a function that closes the screen. The function does nothing if no other screen is open below. */
export function useGoBackIfPossible(): () => void {
  const navigation = useNavigation();
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
  };
}
