import { NavigationContext } from '@react-navigation/native';
import { use, useId, useLayoutEffect } from 'react';

import {
  claimSharedState,
  getSharedStateOwner,
  isSharedStateOwner,
  useIsSharedStateOwner,
} from './sharedStateOwners';

/**
 * A screen can be open twice, such as two cafes above each other, but the store holds the data of only one of them: the
 * one that was focused last. Returns true if that is the screen of the calling component.
 *
 * Use the result in an effect that loads the data, and clears them in its cleanup. When the user returns to a covered
 * screen, the effect runs again.
 */
export function useOwnsSharedState(name: string): boolean {
  const id = useId();
  const navigation = use(NavigationContext);

  // This doesn't use `useIsScreenFocused`, which would change the owner too late: after other effects that wait for the
  // focus.
  useLayoutEffect(() => {
    const takeOver = () => claimSharedState(name, id);
    const stopListening = navigation?.addListener('focus', takeOver);
    const isFocused = navigation?.isFocused() ?? true;
    // The browser's history can open a cafe together with a form above it. The form needs the cafe's data, so the
    // covered cafe has to load them.
    const hasNoOwner = !getSharedStateOwner(name);
    if (isFocused || hasNoOwner) takeOver();
    return () => {
      stopListening?.();
      if (isSharedStateOwner(name, id)) claimSharedState(name, '');
    };
  }, [navigation, name, id]);

  return useIsSharedStateOwner(name, id);
}
