import { setImmediate as nextTurn } from 'node:timers/promises';

type Timer = { at: number; run: () => unknown; period?: number };

/**
 * The phone's own clock. It only moves while a test waits for something, and then jumps from one timer to the next. So a test
 * does the same on a fast machine and on a busy one.
 */
export class Clock {
  private readonly timers = new Map<number, Timer>();
  private lastId = 0;

  constructor(public now: number) {}

  /** Starts a timer. If `run` returns a promise, the clock stands still until that has settled. */
  after(delay: number, run: () => unknown, period?: number): number {
    this.lastId += 1;
    this.timers.set(this.lastId, { at: this.now + Math.max(delay || 0, 1), run, period });
    return this.lastId;
  }

  cancel(id: number | undefined): void {
    if (id !== undefined) this.timers.delete(id);
  }

  cancelAll(): void {
    this.timers.clear();
  }

  /** Moves the clock forward, and runs all timers that are due until then, in their order. */
  async advance(milliseconds: number): Promise<void> {
    const end = this.now + milliseconds;
    await nextTurn();
    for (let due = this.firstDue(end); due; due = this.firstDue(end)) {
      const [id, timer] = due;
      this.now = timer.at;
      if (timer.period === undefined) this.timers.delete(id);
      else timer.at += Math.max(timer.period, 1);
      await timer.run();
      await nextTurn();
    }
    this.now = end;
  }

  private firstDue(end: number): [number, Timer] | undefined {
    let first: [number, Timer] | undefined;
    for (const entry of this.timers) {
      if (entry[1].at <= end && (!first || entry[1].at < first[1].at)) first = entry;
    }
    return first;
  }
}
