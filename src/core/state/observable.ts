import { useSyncExternalStore } from 'react';

/**
 * Creates a value outside of React that components can follow with `useValue`. If you change an object in place, call
 * `set` with it afterwards, so that the components read it again.
 */
export function createObservable<Value>(value: Value) {
  const listeners = new Set<() => void>();

  function subscribe(listener: () => void): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  }

  return {
    get: () => value,
    set(next: Value): void {
      value = next;
      listeners.forEach((notify) => notify());
    },
    /** Renders the component again when the result of `select` changes. */
    useValue: <Part>(select: (value: Value) => Part) => useSyncExternalStore(subscribe, () => select(value)),
  };
}
