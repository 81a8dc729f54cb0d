import { useNavigationState, useRoute } from '@react-navigation/native';
import { useDeferredValue, useState, type ReactNode } from 'react';
import { View } from 'react-native';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { RetainedStates } from '@/core/state/retainedState';

/** A screen with more screens above it is deep in the stack. */
const MAX_SCREENS_ABOVE = 3;

/**
 * Unmounts its children while many other screens cover their screen. Use this where the user can open one screen after
 * the other, such as posts with links to other posts. State in `useRetainedState` survives this.
 */
export function UnmountDeepInStack({ children }: { children: ReactNode }) {
  const { key } = useRoute();
  const isFocused = useIsScreenFocused();
  const isDeepInStack = useNavigationState(({ routes }) => {
    const index = routes.findIndex((route) => route.key === key);
    const isClosing = index < 0; // The navigator has removed the route already.
    const screensAbove = routes.length - 1 - index;
    return !isClosing && screensAbove > MAX_SCREENS_ABOVE;
  });
  // The focused screen mounts its children at once, a covered one when the app has nothing more urgent to do.
  const isUnmounted = useDeferredValue(isDeepInStack) && !isFocused;
  const [retainedStates] = useState(() => new Map<string, unknown>());
  const [height, setHeight] = useState(0);
  return (
    <View
      // An empty space of the same height replaces the children, so that the scroll position stays.
      style={isUnmounted && { height }}
      onLayout={({ nativeEvent: { layout } }) => {
        // In a browser, the height of a covered screen is 0.
        if (layout.height > 0) setHeight(layout.height);
      }}
    >
      {!isUnmounted && <RetainedStates value={retainedStates}>{children}</RetainedStates>}
    </View>
  );
}
