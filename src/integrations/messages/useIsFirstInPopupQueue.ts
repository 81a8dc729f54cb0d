import { useEffect, useId } from 'react';

import { createObservable } from '@/core/state/observable';

/** Milliseconds until a closed popup has faded out. The next popup opens after that. */
const FADE_DURATION = 300;

/** The IDs of all popups that are open or wait to be shown. Only the first one is visible. */
const queue = createObservable<readonly string[]>([]);

/**
 * For popups that the app opens without a tap of the user, such as ads. If several of them are open, this shows them
 * one after the other. `isOpen` is true while the component wants to show its popup. Returns true while it may do so.
 */
export function useIsFirstInPopupQueue(isOpen: boolean): boolean {
  const id = useId();
  const firstId = queue.useValue(([first]) => first);

  useEffect(() => {
    if (!isOpen) return;
    queue.set([...queue.get(), id]);
    return () => {
      // If the popup has opened again before this runs, the queue contains its ID twice. Remove only the first ID.
      const removeFromQueue = () =>
        queue.set(queue.get().filter((_, index, ids) => index !== ids.indexOf(id)));
      setTimeout(removeFromQueue, FADE_DURATION);
    };
  }, [id, isOpen]);

  return isOpen && firstId === id;
}
