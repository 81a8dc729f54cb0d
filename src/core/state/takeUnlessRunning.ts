import type { Action } from '@reduxjs/toolkit';
import { call, takeEvery } from 'redux-saga/effects';

import { createObservable } from './observable';

type ActionCreator<Request extends Action> = { type: string; match: (action: unknown) => action is Request };

/** The keys of all workers that are running. */
const runningKeys = createObservable(new Set<string>());

const getKey = (type: string, target: unknown = '') => `${type} ${target}`;

function setWorkerRunning(key: string, isNowRunning: boolean): void {
  const keys = runningKeys.get();
  if (isNowRunning) keys.add(key);
  else keys.delete(key);
  runningKeys.set(keys);
}

/**
 * Runs the worker whenever the action is dispatched, unless the worker is still running. So a second tap on a button
 * sends no second request.
 */
export const takeUnlessRunning = <Request extends Action>(
  { type, match }: ActionCreator<Request>,
  worker: (request: Request) => unknown,
  /** Returns what the action is about, such as a post's ID. Workers for different targets run at the same time. */
  getTarget?: (request: Request) => unknown,
) =>
  takeEvery(match, function* (request: Request) {
    const key = getKey(type, getTarget?.(request));
    if (runningKeys.get().has(key)) return;
    setWorkerRunning(key, true);
    try {
      yield call(worker, request);
    } finally {
      setWorkerRunning(key, false);
    }
  });

/** True while `takeUnlessRunning` runs a worker for this action and target. */
export const isRunning = ({ type }: { type: string }, target?: unknown): boolean =>
  runningKeys.get().has(getKey(type, target));

/** Like `isRunning`, for a component that changes with the result: a button is disabled while its request runs. */
export const useIsRunning = (action: { type: string }, target?: unknown): boolean =>
  runningKeys.useValue(() => isRunning(action, target));
