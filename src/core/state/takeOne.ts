import type { Action } from '@reduxjs/toolkit';
import { useSyncExternalStore } from 'react';
import { call, takeEvery } from 'redux-saga/effects';

type Creator<Request extends Action> = { type: string; match: (action: unknown) => action is Request };

const running = new Set<string>();
const listeners = new Set<() => void>();

const placeOf = (type: string, thing: unknown = '') => `${type} ${thing}`;

function mark(place: string, isOn: boolean): void {
  if (isOn) running.add(place);
  else running.delete(place);
  listeners.forEach((tell) => tell());
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * What `useSending` is for a promise: while the worker runs, one press is one request. With `thingOf` things do not
 * wait for each other, such as the comments of two posts.
 */
export const takeOne = <Request extends Action>(
  { type, match }: Creator<Request>,
  worker: (request: Request) => unknown,
  thingOf?: (request: Request) => unknown,
) =>
  takeEvery(match, function* (request: Request) {
    const place = placeOf(type, thingOf?.(request));
    if (running.has(place)) return;
    mark(place, true);
    try {
      yield call(worker, request);
    } finally {
      mark(place, false);
    }
  });

/** Whether a worker of `takeOne` runs for this action. */
export const isRunning = ({ type }: { type: string }, thing?: unknown): boolean =>
  running.has(placeOf(type, thing));

/** The same for the button. */
export const useIsRunning = (action: { type: string }, thing?: unknown): boolean =>
  useSyncExternalStore(subscribe, () => isRunning(action, thing));
