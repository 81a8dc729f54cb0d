import { createContext, use, useEffect, useState, type Dispatch, type SetStateAction } from 'react';

/**
 * The retained states of one screen, by name. `UnmountDeepInStack` provides them: it unmounts the content of a screen
 * that lies far below the focused one, and mounts it again later.
 */
export const RetainedStates = createContext<Map<string, unknown> | undefined>(undefined);

/**
 * Like `useState`, but the state is not lost when `UnmountDeepInStack` unmounts the content of a covered screen. The
 * name must be unique on the screen.
 */
export function useRetainedState<Value>(
  name: string,
  initial: Value | (() => Value),
): [Value, Dispatch<SetStateAction<Value>>] {
  const retainedStates = use(RetainedStates);
  const isRetained = retainedStates?.has(name);
  const [value, setValue] = useState(isRetained ? (retainedStates?.get(name) as Value) : initial);
  useEffect(() => void retainedStates?.set(name, value), [retainedStates, name, value]);
  return [value, setValue];
}
