import { createContext, use, useEffect, useState, type Dispatch, type SetStateAction } from 'react';

/**
 * The retained states of one screen, by name. `UnmountDeepInStack` provides them: it unmounts the content of a screen
 * that lies far below the focused one, and mounts it again later.
 */
export const RetainedStates = createContext<Map<string, unknown> | undefined>(undefined);

/** Like `useState`, but the state survives `UnmountDeepInStack`. The name must be unique on the screen. */
export function useRetainedState<Value>(
  name: string,
  initial: Value | (() => Value),
): [Value, Dispatch<SetStateAction<Value>>] {
  const retained = use(RetainedStates);
  const [value, setValue] = useState(retained?.has(name) ? (retained.get(name) as Value) : initial);
  useEffect(() => void retained?.set(name, value), [retained, name, value]);
  return [value, setValue];
}
