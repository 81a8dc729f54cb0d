import type { RootState } from '@/core/state/store';
import { store } from '@/shell/store';

/** Waits until `isExpected` returns true for the store's state. This also works while a test uses a fake `setTimeout`. */
export async function untilState(isExpected: (state: RootState) => unknown): Promise<void> {
  const waitForNextTurn = () => new Promise((resolve) => setImmediate(resolve));
  do await waitForNextTurn();
  while (!isExpected(store.getState()));
}
