import assert from 'node:assert/strict';
import { setTimeout as pause } from 'node:timers/promises';

/** Milliseconds after which a wait fails. That is much longer than a busy machine needs. */
export const PATIENCE = 120_000;

/** Calls `find` repeatedly until it returns something. If it never does, the test fails with the message. */
export async function until<Found>(
  find: () => Found | undefined | false | Promise<Found | undefined | false>,
  getFailureMessage: () => string | Promise<string>,
): Promise<Found> {
  const end = performance.now() + PATIENCE;
  for (;;) {
    const found = await find();
    if (found) return found;
    if (performance.now() > end) assert.fail(await getFailureMessage());
    await pause(50);
  }
}
