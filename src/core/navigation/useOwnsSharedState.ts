import { NavigationContext } from '@react-navigation/native';
import { use, useId, useLayoutEffect } from 'react';

import {
  claimSharedState,
  getSharedStateOwner,
  isSharedStateOwner,
  useIsSharedStateOwner,
} from './sharedStateOwners';

/**
 * Two cafes can be open above each other, but the store has room for the data of only one. That one is the owner: the
 * cafe that was focused last. Returns true if the calling component's screen is the owner.
 *
 * Load the data in an effect that depends on the result, and clear them in its cleanup. The effect runs again when the
 * user returns to a covered screen.
 */
export function useOwnsSharedState(name: string): boolean {
  const id = useId();
  const navigation = use(NavigationContext);

  // Don't use `useIsScreenFocused` here. The owner would change too late, after other effects that wait for the focus.
  useLayoutEffect(() => {
    const takeOver = () => claimSharedState(name, id);
    const stopListening = navigation?.addListener('focus', takeOver);
    const isFocused = navigation?.isFocused() ?? true;
    // A covered screen also becomes the owner if there is none. For example, a browser can open a cafe together with a
    // form above it, and the form needs the cafe's data.
    const hasNoOwner = !getSharedStateOwner(name);
    if (isFocused || hasNoOwner) takeOver();
    return () => {
      stopListening?.();
      if (isSharedStateOwner(name, id)) claimSharedState(name, '');
    };
  }, [navigation, name, id]);

  return useIsSharedStateOwner(name, id);
}
