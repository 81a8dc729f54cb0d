import { useSyncExternalStore } from 'react';

/**
 * A value outside of React that components can follow with `useValue`. If the value is an object that you have changed, call
 * `set` with the same object: that updates the components.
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
    /** `select` returns the part of the value that the component needs. */
    useValue: <Part>(select: (value: Value) => Part) => useSyncExternalStore(subscribe, () => select(value)),
  };
}
