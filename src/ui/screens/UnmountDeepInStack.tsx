import { useNavigationState, useRoute } from '@react-navigation/native';
import { useDeferredValue, useState, type ReactNode } from 'react';
import { View } from 'react-native';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { RetainedStates } from '@/core/state/retainedState';

/** A screen with more screens above it is deep in the stack. */
const MAX_SCREENS_ABOVE = 3;

/**
 * Wrap this around the content of a screen that can open other screens of the same kind again and again, such as a post
 * with links to other posts. If the screen is deep in the stack, this unmounts its children. An empty space of the same
 * height replaces them, so that the scroll position stays. When the user has gone back far enough, the children are
 * mounted again, and `useRetainedState` restores their state.
 */
export function UnmountDeepInStack({ children }: { children: ReactNode }) {
  const { key } = useRoute();
  const isFocused = useIsScreenFocused();
  const isDeepInStack = useNavigationState(({ routes }) => {
    const index = routes.findIndex((route) => route.key === key);
    const isClosing = index < 0;
    const screensAbove = routes.length - 1 - index;
    return !isClosing && screensAbove > MAX_SCREENS_ABOVE;
  });
  // The focused screen mounts its children at once. A covered one waits until the app has nothing more urgent to do.
  const isUnmounted = useDeferredValue(isDeepInStack) && !isFocused;
  const [retainedStates] = useState(() => new Map<string, unknown>());
  const [height, setHeight] = useState(0);
  return (
    <View
      style={isUnmounted && { height }}
      onLayout={({ nativeEvent: { layout } }) => {
        // In a browser, a covered screen has no height.
        if (layout.height > 0) setHeight(layout.height);
      }}
    >
      {!isUnmounted && <RetainedStates value={retainedStates}>{children}</RetainedStates>}
    </View>
  );
}
