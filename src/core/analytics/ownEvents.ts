import { createTransform } from 'redux-persist';

import { storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';
import { withFreeName } from '@/platform/otherTabs';

import { removeSentEvents, setBufferEvents, type BufferedEvent, type EventsState } from './eventsSlice';

const PREFIX = 'events/';
/** A tab takes over no more than leaves room in a batch for its own. The rest waits for the next one. */
const MOST_TAKEN_OVER = 50;

/** In the persisted record, which all tabs write, stands no event that another one could send too. */
export const withoutOwnEvents = createTransform<EventsState, EventsState>(
  (events) => ({ ...events, bufferEvents: [], isSendingEvents: false }),
  null,
  { whitelist: ['events'] },
);

const write = (name: string, events: BufferedEvent[]) =>
  events.length > 0 ? storage.setItem(name, JSON.stringify(events)) : storage.removeItem(name);

/**
 * The tabs of a browser share its storage, and each event has one sender. So a tab keeps what it has not sent yet under a
 * name that it has as long as it lives. What those have left that are gone goes to the next tab that opens.
 */
export function keepOwnEvents(): void {
  const { dispatch, getState, subscribe } = getStore();
  let own: string | undefined;
  let kept: BufferedEvent[] = [];

  function keep(): void {
    const { bufferEvents } = getState().events;
    if (!own || bufferEvents === kept) return;
    kept = bufferEvents;
    void write(own, kept);
  }

  async function takeOver(name: string): Promise<void> {
    const left: BufferedEvent[] = JSON.parse((await storage.getItem(name)) ?? '[]');
    const room = MOST_TAKEN_OVER - getState().events.bufferEvents.length;
    for (const event of left.splice(0, room)) dispatch(setBufferEvents(event));
    await write(name, left);
  }

  function begin(): void {
    const name = PREFIX + Date.now() + Math.random();
    withFreeName(name, async () => {
      // A browser keeps no page for the way back that has a name.
      const isLeft = new Promise((leave) => window.addEventListener('pagehide', leave, { once: true }));
      own = name;
      keep();
      for (const other of await storage.getAllKeys())
        if (other.startsWith(PREFIX) && other !== own) await withFreeName(other, () => takeOver(other));
      await isLeft;
      // A browser that denies its storage may deny names, too. Then there is nothing to keep.
    }).catch(() => undefined);
  }

  /** Meanwhile another tab may have taken over what this one had kept. */
  async function comeBack(former: string): Promise<void> {
    own = undefined;
    if ((await storage.getItem(former)) === JSON.stringify(kept)) await storage.removeItem(former);
    else dispatch(removeSentEvents(kept.length));
    kept = [];
    begin();
  }

  subscribe(keep);
  window.addEventListener('pageshow', ({ persisted }) => persisted && own && void comeBack(own));
  begin();
}
