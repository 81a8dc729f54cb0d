import { useEffect, useId } from 'react';

import { createObservable } from '@/core/state/observable';

/** Milliseconds that a popup needs to fade out. After that, the next popup opens. */
const FADE_DURATION = 300;

/** The IDs of all popups that are open or wait to be shown. Only the first one is visible. */
const queue = createObservable<readonly string[]>([]);

const addToQueue = (id: string) => queue.set([...queue.get(), id]);

/** Removes only the first entry with this ID. If the popup has opened again meanwhile, there is a second one. */
function removeFromQueue(id: string): void {
  const firstIndex = queue.get().indexOf(id);
  queue.set(queue.get().filter((_, index) => index !== firstIndex));
}

/**
 * Lets popups wait for each other, so that the app never shows two at once, such as an ad and a message. Pass true as
 * `isOpen` to let a popup wait in the queue. Returns true when it is the popup's turn.
 */
export function useIsFirstInPopupQueue(isOpen: boolean): boolean {
  const id = useId();
  const isFirst = queue.useValue(([firstId]) => firstId === id);

  useEffect(() => {
    if (!isOpen) return undefined;
    addToQueue(id);
    return () => {
      setTimeout(() => removeFromQueue(id), FADE_DURATION);
    };
  }, [id, isOpen]);

  return isOpen && isFirst;
}
