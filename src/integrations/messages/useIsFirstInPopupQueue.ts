import { useEffect, useId } from 'react';

import { createObservable } from '@/core/state/observable';

/** Milliseconds until a closed popup has faded out. The next popup opens after that. */
const FADE_DURATION = 300;

/** The IDs of all popups that are open or wait to be shown. Only the first one is visible. */
const queue = createObservable<readonly string[]>([]);

/**
 * Shows popups one after the other if the app opens several at once, such as an ad and a message. `isOpen` says that
 * the component wants to show its popup. Returns true once it is the popup's turn.
 */
export function useIsFirstInPopupQueue(isOpen: boolean): boolean {
  const id = useId();
  const firstId = queue.useValue(([first]) => first);

  useEffect(() => {
    if (!isOpen) return;
    queue.set([...queue.get(), id]);
    return () => {
      // If the popup has opened again meanwhile, the queue contains its ID twice. Then only the first of the two is
      // removed.
      const removeFromQueue = () =>
        queue.set(queue.get().filter((_, index, ids) => index !== ids.indexOf(id)));
      setTimeout(removeFromQueue, FADE_DURATION);
    };
  }, [id, isOpen]);

  return isOpen && firstId === id;
}
