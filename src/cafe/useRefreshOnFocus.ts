import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

/** Refetches whenever the user comes back to the screen. Its first showing loads by itself. */
export function useRefreshOnFocus(refetch: () => unknown, enabled = true): void {
  const navigation = useNavigation();
  const refresh = useEffectEvent(() => enabled && refetch());

  useEffect(() => {
    let hasBeenAway = false;
    const removers = [
      navigation.addListener('blur', () => (hasBeenAway = true)),
      navigation.addListener('focus', () => hasBeenAway && refresh()),
    ];
    return () => removers.forEach((remove) => remove());
  }, [navigation]);
}
