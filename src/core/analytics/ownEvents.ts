import { storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';
import { withFreeName } from '@/platform/otherTabs';

import { setBufferEvents, type BufferedEvent } from './eventsSlice';

const PREFIX = 'events/';

/**
 * The tabs of a browser share its storage, and each event has one sender. So a tab keeps what it has not sent yet under a
 * name that it has as long as it lives. What those have left that are gone goes to the next tab that opens.
 */
export function keepOwnEvents(): void {
  const { dispatch, getState, subscribe } = getStore();
  const own = PREFIX + Date.now() + Math.random();
  let kept: BufferedEvent[] = [];

  function keep(): void {
    const { bufferEvents } = getState().events;
    if (bufferEvents === kept) return;
    kept = bufferEvents;
    void (kept.length > 0 ? storage.setItem(own, JSON.stringify(kept)) : storage.removeItem(own));
  }

  async function takeOver(name: string): Promise<void> {
    const left: BufferedEvent[] = JSON.parse((await storage.getItem(name)) ?? '[]');
    for (const event of left) dispatch(setBufferEvents(event));
    await storage.removeItem(name);
  }

  withFreeName(own, async () => {
    subscribe(keep);
    keep();
    for (const name of await storage.getAllKeys())
      if (name.startsWith(PREFIX) && name !== own) await withFreeName(name, () => takeOver(name));
    await new Promise(() => {});
    // A browser that denies its storage may deny names, too. Then there is nothing to keep.
  }).catch(() => undefined);
}
