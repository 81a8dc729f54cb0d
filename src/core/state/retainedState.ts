import { createContext, use, useEffect, useState, type Dispatch, type SetStateAction } from 'react';

/** What the parts of a screen last had, by name. `UnmountDeepInStack` provides it. */
export const RetainedStates = createContext<Map<string, unknown> | undefined>(undefined);

/** A state that outlasts its component where `UnmountDeepInStack` gives that up. Its name is its own on the screen. */
export function useRetainedState<Value>(
  name: string,
  initial: Value | (() => Value),
): [Value, Dispatch<SetStateAction<Value>>] {
  const kept = use(RetainedStates);
  const [value, setValue] = useState(kept?.has(name) ? (kept.get(name) as Value) : initial);
  useEffect(() => void kept?.set(name, value), [kept, name, value]);
  return [value, setValue];
}
