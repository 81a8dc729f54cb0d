import { useNavigation, useRoute } from '@react-navigation/native';
import { useEffect, useState } from 'react';

/** Of the screens of each name, the one whose data the store holds. */
const holders = new Map<string, string>();

/**
 * For a screen that has one place in the store, and may be open twice. The number grows whenever the screen is in front
 * again after another one of its kind was there: then it has to begin anew.
 */
export function useReopenings(): number {
  const navigation = useNavigation();
  const { name, key } = useRoute();
  const [reopenings, setReopenings] = useState(0);

  useEffect(() => {
    holders.set(name, key);
    return navigation.addListener('focus', () => {
      if (holders.get(name) === key) return;
      holders.set(name, key);
      setReopenings((count) => count + 1);
    });
  }, [navigation, name, key]);

  return reopenings;
}
