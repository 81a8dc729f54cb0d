import { useEffect, useId } from 'react';

import { createObservable } from '@/core/state/observable';

/** How long the former one takes to fade: two at once would be half transparent both. */
const FADE = 300;

/** Ids of what is open. Only the first one is shown. */
const queue = createObservable<readonly string[]>([]);

/**
 * For sheets and pop-ups that open by themselves: they are shown one after the other, never on top of
 * one another. True while it is this one's turn.
 */
export function useIsFirstInPopupQueue(isOpen: boolean): boolean {
  const id = useId();
  const first = queue.useValue(([next]) => next);

  useEffect(() => {
    if (!isOpen) return;
    queue.set([...queue.get(), id]);
    return () => {
      // Opened again meanwhile, it stands there twice.
      const leave = () => queue.set(queue.get().filter((_, place, all) => place !== all.indexOf(id)));
      setTimeout(leave, FADE);
    };
  }, [id, isOpen]);

  return isOpen && first === id;
}
