import type { Action } from '@reduxjs/toolkit';
import { call, takeEvery } from 'redux-saga/effects';

import { createObservable } from './observable';

type Creator<Request extends Action> = { type: string; match: (action: unknown) => action is Request };

const running = createObservable(new Set<string>());

const placeOf = (type: string, thing: unknown = '') => `${type} ${thing}`;

function mark(place: string, isOn: boolean): void {
  const places = running.get();
  if (isOn) places.add(place);
  else places.delete(place);
  running.set(places);
}

/**
 * What `useSending` is for a promise: while the worker runs, one press is one request. With `thingOf` things do not
 * wait for each other, such as the comments of two posts.
 */
export const takeUnlessRunning = <Request extends Action>(
  { type, match }: Creator<Request>,
  worker: (request: Request) => unknown,
  thingOf?: (request: Request) => unknown,
) =>
  takeEvery(match, function* (request: Request) {
    const place = placeOf(type, thingOf?.(request));
    if (running.get().has(place)) return;
    mark(place, true);
    try {
      yield call(worker, request);
    } finally {
      mark(place, false);
    }
  });

/** Whether a worker of `takeUnlessRunning` runs for this action. */
export const isRunning = ({ type }: { type: string }, thing?: unknown): boolean =>
  running.get().has(placeOf(type, thing));

/** The same for the button. */
export const useIsRunning = (action: { type: string }, thing?: unknown): boolean =>
  running.useValue(() => isRunning(action, thing));
