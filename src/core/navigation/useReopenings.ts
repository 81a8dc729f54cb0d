import { useNavigation, useRoute } from '@react-navigation/native';
import { useEffect, useState } from 'react';

import { claimPlace, holdsPlace } from './storePlaces';

/**
 * For a screen that has one place in the store, and may be open twice. The number grows whenever the screen is in front
 * again after another one of its kind was there: then it has to begin anew.
 */
export function useReopenings(): number {
  const navigation = useNavigation();
  const { name, key } = useRoute();
  const [reopenings, setReopenings] = useState(0);

  useEffect(() => {
    claimPlace(name, key);
    return navigation.addListener('focus', () => {
      if (holdsPlace(name, key)) return;
      claimPlace(name, key);
      setReopenings((count) => count + 1);
    });
  }, [navigation, name, key]);

  return reopenings;
}
