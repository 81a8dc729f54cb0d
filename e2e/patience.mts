import assert from 'node:assert/strict';
import { setTimeout as pause } from 'node:timers/promises';

/** Milliseconds that a test waits for what must come. Only a fault takes so long: a busy machine takes seconds. */
export const PATIENCE = 120_000;

/** Looks again and again until there is something to find. */
export async function until<Found>(
  find: () => Found | undefined | false | Promise<Found | undefined | false>,
  tellMissing: () => string | Promise<string>,
): Promise<Found> {
  const end = performance.now() + PATIENCE;
  for (;;) {
    const found = await find();
    if (found) return found;
    if (performance.now() > end) assert.fail(await tellMissing());
    await pause(50);
  }
}
