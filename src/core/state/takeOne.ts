import type { Action } from '@reduxjs/toolkit';
import { useSyncExternalStore } from 'react';
import { call, takeLeading } from 'redux-saga/effects';

type Creator<Request extends Action> = { type: string; match: (action: unknown) => action is Request };

const running = new Set<string>();
const listeners = new Set<() => void>();

function mark(type: string, isRunning: boolean): void {
  if (isRunning) running.add(type);
  else running.delete(type);
  listeners.forEach((tell) => tell());
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** What `useSending` is for a promise: while the worker runs, one press is one request. */
export const takeOne = <Request extends Action>(
  { type, match }: Creator<Request>,
  worker: (request: Request) => unknown,
) =>
  takeLeading(match, function* (request: Request) {
    mark(type, true);
    try {
      yield call(worker, request);
    } finally {
      mark(type, false);
    }
  });

/** Tells the button whether a worker of `takeOne` runs for this action. */
export const useIsRunning = ({ type }: { type: string }): boolean =>
  useSyncExternalStore(subscribe, () => running.has(type));
