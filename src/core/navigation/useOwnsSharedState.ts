import { NavigationContext } from '@react-navigation/native';
import { use, useId, useLayoutEffect } from 'react';

import { claimPlace, holderOf, holdsPlace, useHoldsPlace } from './storePlaces';

/**
 * A screen may be open twice, such as two cafes above each other, but the store holds the data of one. They belong to the
 * screen that was focused last. Returns true if that is the screen of the calling component.
 *
 * An effect that depends on the result loads the data, and its cleanup clears them. React runs the former owner's cleanup
 * before the new owner's effect. On the way back to a covered screen its effect runs again.
 */
export function useOwnsSharedState(name: string): boolean {
  const id = useId();
  const navigation = use(NavigationContext);

  // Not by `useIsScreenFocused`: effects that wait for the focus would run before the data have a new owner.
  useLayoutEffect(() => {
    const takeOver = () => claimPlace(name, id);
    const stopListening = navigation?.addListener('focus', takeOver);
    const isFocused = navigation?.isFocused() ?? true;
    // A jump in the browser's history may open a cafe together with the form above, which edits that cafe.
    const hasNoOwner = !holderOf(name);
    if (isFocused || hasNoOwner) takeOver();
    return () => {
      stopListening?.();
      if (holdsPlace(name, id)) claimPlace(name, '');
    };
  }, [navigation, name, id]);

  return useHoldsPlace(name, id);
}
