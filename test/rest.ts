import { globalAgent } from 'node:http';

const { setTimeout: startTimer, clearTimeout: stopTimer } = globalThis;

/** Longer than what anybody waits for. Caches set such timers, and they run all the time. */
const LONG = 60_000;
/** A wait looks 20 times a second, and has to have seen the end. */
const QUIET_LOOKS = 20;

const pending = new Set<unknown>();

/** Has the app's timers known, and lets the run end in spite of those that packages leave behind. */
export function watchTimers(): void {
  const start = (action: (...values: unknown[]) => void, delay = 0, ...values: unknown[]) => {
    const run = () => {
      pending.delete(timer);
      // The app's timers survive their test file. One that ran after it would fail a test of the next file.
      if (!('isTestFileOver' in globalThis)) action(...values);
    };
    const timer = startTimer(run, delay).unref();
    if (delay < LONG) pending.add(timer);
    return timer;
  };
  const stop = (timer?: NodeJS.Timeout) => {
    pending.delete(timer);
    stopTimer(timer);
  };
  globalThis.setTimeout = Object.assign(start, startTimer) as typeof startTimer;
  globalThis.clearTimeout = stop as typeof stopTimer;
}

const isAtRest = () =>
  pending.size + Object.keys(globalAgent.sockets).length + Object.keys(globalAgent.requests).length === 0;

/** Ends a wait: after its time, or as soon as no answer and no timer is left that could bring what it waits for. */
export function limitWait(giveUp: () => void, limit: number): NodeJS.Timeout {
  const end = Date.now() + limit;
  let quiet = 0;
  const looks = setInterval(() => {
    quiet = isAtRest() ? quiet + 1 : 0;
    if (quiet < QUIET_LOOKS && Date.now() < end) return;
    clearInterval(looks);
    giveUp();
  }, 50);
  return looks;
}
