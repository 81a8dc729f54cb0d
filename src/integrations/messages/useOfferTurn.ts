import { useEffect, useId, useSyncExternalStore } from 'react';

/** How long the former one takes to fade: two at once would be half transparent both. */
const FADE = 300;

/** Ids of what is open. Only the first one is shown. */
let queue: readonly string[] = [];
const listeners = new Set<() => void>();

function change(next: readonly string[]): void {
  queue = next;
  listeners.forEach((listener) => listener());
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/**
 * For sheets and pop-ups that open by themselves: they are shown one after the other, never on top of
 * one another. True while it is this one's turn.
 */
export function useOfferTurn(isOpen: boolean): boolean {
  const id = useId();
  const first = useSyncExternalStore(subscribe, () => queue[0]);

  useEffect(() => {
    if (!isOpen) return;
    change([...queue, id]);
    return () => {
      // Opened again meanwhile, it stands there twice.
      const leave = () => change(queue.filter((_, place) => place !== queue.indexOf(id)));
      setTimeout(leave, FADE);
    };
  }, [id, isOpen]);

  return isOpen && first === id;
}
