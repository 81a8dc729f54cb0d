import { useNavigation } from '@react-navigation/native';

/** One step back, if there is one. */
export function useStepBack(): () => void {
  const navigation = useNavigation();
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
  };
}
