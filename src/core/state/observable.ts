import { useSyncExternalStore } from 'react';

/** What a module remembers for the whole app, and components follow. Whoever changes what the value holds sets it again. */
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
      listeners.forEach((tell) => tell());
    },
    useValue: <Part>(read: (value: Value) => Part) => useSyncExternalStore(subscribe, () => read(value)),
  };
}
