/*
 * Forks a watcher that starts `worker` for each matching action and keeps the latest task per key.
 * With the keys a, b, a, the third action cancels the first run and leaves the second alone.
 */
import type { ActionCreatorWithPayload, PayloadAction } from '@reduxjs/toolkit';
import type { Task } from 'redux-saga';
import { cancel, fork, take } from 'redux-saga/effects';

/** Like `takeLatest`, but an action cancels only the run that has the same key. */
export const takeLatestPer = <Payload>(
  actionCreator: ActionCreatorWithPayload<Payload>,
  keyOf: (payload: Payload) => unknown,
  worker: (action: PayloadAction<Payload>) => Generator,
) =>
  fork(function* () {
    const runs = new Map<unknown, Task>();
    while (true) {
      const action: PayloadAction<Payload> = yield take(actionCreator.match);
      const key = keyOf(action.payload);
      const earlier = runs.get(key);
      // A run that has ended stays in the map, and cancelling it does nothing.
      if (earlier) yield cancel(earlier);
      const run: Task = yield fork(worker, action);
      runs.set(key, run);
    }
  });
