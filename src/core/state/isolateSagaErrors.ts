import type { Action } from '@reduxjs/toolkit';
import type { EffectMiddleware } from 'redux-saga';
import { call, effectTypes, type Effect, type ForkEffect } from 'redux-saga/effects';

import { errorReporter } from '@/platform/errorReporter';

const isFork = (effect: Partial<Effect> | null | undefined): effect is ForkEffect =>
  effect?.type === effectTypes.FORK;

/**
 * Reports an error that a saga doesn't catch, and ends only that saga. Normally such an error also ends the parent
 * saga, then its parent, and so all sagas of the app. This wraps every forked saga, also those of `takeEvery` and
 * `takeLatest`.
 */
export const isolateSagaErrors: EffectMiddleware = (next) => (effect: Effect) => {
  if (!isFork(effect)) return next(effect);

  const { context, fn, args } = effect.payload;
  /** Runs the forked saga, and reports its error. */
  function* runAndReportError(): Generator {
    try {
      return yield call({ context, fn }, ...args);
    } catch (failure) {
      const action: Action | undefined = args.at(-1); // `takeEvery` and `takeLatest` pass the action last.
      errorReporter.captureException(failure, { extras: { workflow: fn.name, action: action?.type } });
      return undefined;
    }
  }
  return next({ ...effect, payload: { ...effect.payload, fn: runAndReportError, args: [] } });
};
