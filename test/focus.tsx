import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { act } from '@testing-library/react-native';
import { useState, type ComponentProps, type ReactNode } from 'react';

type Navigation = ComponentProps<typeof NavigationContext>['value'];

let focusedScreen = '';
const focusListeners = new Map<string, () => void>();

/** Moves the focus to the `FocusableScreen` with this name. All other screens stay mounted. */
export const focusScreen = (name: string) =>
  act(() => {
    focusedScreen = name;
    focusListeners.get(name)?.();
  });

/**
 * A screen that has the focus when the test calls `focusScreen`. So a test can show a screen that has lost the focus,
 * but is still mounted, as on phones while a closing screen slides out. `renderStack` unmounts a closed screen at once.
 */
export function FocusableScreen({ name, params, children }: Props) {
  const [navigation] = useState(() => ({
    isFocused: () => focusedScreen === name,
    addListener(event: string, listener: () => void) {
      if (event === 'focus') focusListeners.set(name, listener);
      return () => void focusListeners.delete(name);
    },
  }));
  return (
    <NavigationContext value={navigation as unknown as Navigation}>
      <NavigationRouteContext value={{ key: name, name, params }}>{children}</NavigationRouteContext>
    </NavigationContext>
  );
}

type Props = { name: string; params?: object; children: ReactNode };
