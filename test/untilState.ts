import type { RootState } from '@/core/state/store';
import { store } from '@/shell/store';

/** Resolves once the store's state fits. It works while `setTimeout` is faked. */
export async function untilState(fits: (state: RootState) => unknown): Promise<void> {
  const turn = () => new Promise((done) => setImmediate(done));
  do await turn();
  while (!fits(store.getState()));
}
