import { useSyncExternalStore } from 'react';

/** Creates a value outside of React. Components read it with `useValue`, and render again when it changes. */
export function createObservable<Value>(value: Value) {
  const listeners = new Set<() => void>();

  function subscribe(listener: () => void): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  }

  return {
    get: () => value,
    /** After a change inside the value, such as a new element of a set, call this with the same value. */
    set(next: Value): void {
      value = next;
      listeners.forEach((notify) => notify());
    },
    /** Renders the component again when the result of `select` changes. */
    useValue: <Part>(select: (value: Value) => Part) => useSyncExternalStore(subscribe, () => select(value)),
  };
}
