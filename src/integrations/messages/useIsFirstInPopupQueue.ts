import { useEffect, useId } from 'react';

import { createObservable } from '@/core/state/observable';

/** Milliseconds until a closed popup has faded out. The next one opens after that. */
const FADE_DURATION = 300;

/** The IDs of all popups that are open or wait to be shown. Only the first one is visible. */
const queue = createObservable<readonly string[]>([]);

/**
 * For popups that the app opens without a tap of the user, such as ads. If several want to open, they are shown one
 * after the other. Returns true while the popup of the calling component may be visible.
 */
export function useIsFirstInPopupQueue(isOpen: boolean): boolean {
  const id = useId();
  const firstId = queue.useValue(([first]) => first);

  useEffect(() => {
    if (!isOpen) return;
    queue.set([...queue.get(), id]);
    return () => {
      // If the popup has opened again meanwhile, the queue has its ID twice. Remove only the first one.
      const removeFromQueue = () =>
        queue.set(queue.get().filter((_, index, ids) => index !== ids.indexOf(id)));
      setTimeout(removeFromQueue, FADE_DURATION);
    };
  }, [id, isOpen]);

  return isOpen && firstId === id;
}
