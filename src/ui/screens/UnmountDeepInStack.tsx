import { useNavigationState, useRoute } from '@react-navigation/native';
import { useDeferredValue, useState, type ReactNode } from 'react';
import { View } from 'react-native';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { RetainedStates } from '@/core/state/retainedState';

/** So many screens may lie above one before it gives its content up. */
const NEAR = 3;

/**
 * Around what scrolls on a screen that opens others of its kind, without end. Far below the front it gives up its
 * children and holds their place, so that the scroll view stands where it was left. `useRetainedState` brings back what
 * they had.
 */
export function UnmountDeepInStack({ children }: { children: ReactNode }) {
  const { key } = useRoute();
  const isFocused = useIsScreenFocused();
  const isFar = useNavigationState(({ routes }) => {
    const place = routes.findIndex((route) => route.key === key);
    // A screen that is just closing has no place any more.
    return place >= 0 && place < routes.length - 1 - NEAR;
  });
  // What comes back below others waits until nothing else is to be done.
  const isGone = useDeferredValue(isFar) && !isFocused;
  const [kept] = useState(() => new Map<string, unknown>());
  const [height, setHeight] = useState(0);
  return (
    <View
      style={isGone && { height }}
      // In a browser a covered screen has no size.
      onLayout={({ nativeEvent: { layout } }) => layout.height > 0 && setHeight(layout.height)}
    >
      {!isGone && <RetainedStates value={kept}>{children}</RetainedStates>}
    </View>
  );
}
