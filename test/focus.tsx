import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { act } from '@testing-library/react-native';
import { useState, type ComponentProps, type ReactNode } from 'react';

type Navigation = ComponentProps<typeof NavigationContext>['value'];

let focused = '';
const onFocus = new Map<string, () => void>();

/** Focuses a `FocusableScreen`, and leaves the others where they are. */
export const focus = (name: string) =>
  act(() => {
    focused = name;
    onFocus.get(name)?.();
  });

/**
 * A screen whose focus the test decides. On phones a screen that closes has lost the focus, but is rendered until it has slid
 * out. The stack of `renderStack` closes it at once.
 */
export function FocusableScreen({ name, params, children }: Props) {
  const [navigation] = useState(() => ({
    isFocused: () => focused === name,
    addListener(event: string, listener: () => void) {
      if (event === 'focus') onFocus.set(name, listener);
      return () => void onFocus.delete(name);
    },
  }));
  return (
    <NavigationContext value={navigation as unknown as Navigation}>
      <NavigationRouteContext value={{ key: name, name, params }}>{children}</NavigationRouteContext>
    </NavigationContext>
  );
}

type Props = { name: string; params?: object; children: ReactNode };
