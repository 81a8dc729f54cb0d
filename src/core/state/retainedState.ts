import { createContext, use, useEffect, useState, type Dispatch, type SetStateAction } from 'react';

/**
 * When many other screens cover a screen, `UnmountDeepInStack` unmounts its content, and mounts it again later. This
 * stores the states of the content meanwhile, by name.
 */
export const RetainedStates = createContext<Map<string, unknown> | undefined>(undefined);

/**
 * Like `useState`, but the state is not lost when the component unmounts because other screens cover it. The name must
 * be unique on the screen.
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
