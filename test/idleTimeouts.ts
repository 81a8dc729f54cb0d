import { globalAgent } from 'node:http';

// Ends waits in tests early. A test that waits for a text normally fails after a long timeout. But when no timer is running
// and no request is pending, nothing can change any more. So the test can fail at once.

const { setTimeout: startTimer, clearTimeout: stopTimer } = globalThis;

/**
 * Timers of this length or longer, in milliseconds, are ignored. No test waits for them, and caches always have some.
 */
const LONG_DELAY = 60_000;
/** A wait checks for pending work 20 times a second. It ends after this many checks in a row without any. */
const IDLE_CHECKS = 20;

const pendingTimers = new Set<unknown>();

/**
 * Replaces `setTimeout` and `clearTimeout` with functions that also record which timers are running. These timers don't
 * keep Node from exiting, even if a package never stops them.
 */
export function watchTimers(): void {
  const start = (action: (...values: unknown[]) => void, delay = 0, ...values: unknown[]) => {
    const run = () => {
      pendingTimers.delete(timer);
      // Timers of a test file can still run during the next file, and would make its tests fail.
      if (!('isTestFileOver' in globalThis)) action(...values);
    };
    const timer = startTimer(run, delay).unref();
    if (delay < LONG_DELAY) pendingTimers.add(timer);
    return timer;
  };
  const stop = (timer?: NodeJS.Timeout) => {
    pendingTimers.delete(timer);
    stopTimer(timer);
  };
  globalThis.setTimeout = Object.assign(start, startTimer) as typeof startTimer;
  globalThis.clearTimeout = stop as typeof stopTimer;
}

/** True if no timer is running, and no request is pending. */
function isIdle(): boolean {
  const openConnections = Object.keys(globalAgent.sockets).length;
  const waitingRequests = Object.keys(globalAgent.requests).length;
  return pendingTimers.size + openConnections + waitingRequests === 0;
}

/**
 * Calls `giveUp` after `limit` milliseconds, or earlier if nothing can happen any more. Testing Library calls this instead
 * of `setTimeout` to end its waits: see `setup.ts`.
 */
export function limitWait(giveUp: () => void, limit: number): NodeJS.Timeout {
  const end = Date.now() + limit;
  let idleChecks = 0;
  const interval = setInterval(() => {
    idleChecks = isIdle() ? idleChecks + 1 : 0;
    if (idleChecks < IDLE_CHECKS && Date.now() < end) return;
    clearInterval(interval);
    giveUp();
  }, 50);
  return interval;
}
