import { useEffect, useEffectEvent, useRef } from 'react';

import { navigationRef } from '@/core/navigation/navigation';
import { getWriter } from '@/core/session/watchMember';

import type { KeptWords } from './keptWords';
import { useBeforeLoss } from './useBeforeLoss';

type Form<Words> = {
  /** Absent until the form can show what was kept. */
  place: string | number | undefined;
  /** What its writer would miss, if anything. */
  read: () => Words | undefined;
  /** Goes on with the words. It ends when its writer has decided to, or to go on without them. */
  restore: (words: Words) => unknown;
  /** Whoever leaves it now neither sends nor discards it. The sender drops the words once they have arrived. */
  isSending: boolean;
};

/** Keeps on the device what stands in a form, until it is sent or discarded, and goes on with it at the next visit. */
export function useKeptForm<Words extends object>(kept: KeptWords<Words>, form: Form<Words>): void {
  const { place, isSending } = form;
  /** Before that, the device may hold what the form has yet to show. */
  const isSettled = useRef(false);

  const begin = useEffectEvent(async (at: string | number) => {
    isSettled.current = false;
    const words = (await kept.read())[at];
    if (words) await form.restore(words);
    isSettled.current = true;
  });
  function drop(at: string | number): void {
    if (!isSettled.current || isSending) return;
    void kept.drop([at]);
    void kept.markOf(at).write(null);
  }
  const end = useEffectEvent(drop);

  useBeforeLoss(() => {
    const words = place && form.read();
    if (words) void kept.keep(place, words);
    else if (place) drop(place);
  }, isSending);

  useEffect(() => {
    if (!place) return undefined;
    const writer = getWriter();
    void begin(place);
    return () => {
      // For another member the form closes too, and then this waits for its writer. Without its navigation the system
      // has closed it.
      if (getWriter() === writer && navigationRef.current) end(place);
    };
  }, [place]);
}
