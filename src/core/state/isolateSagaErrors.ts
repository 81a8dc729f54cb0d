import type { Action } from '@reduxjs/toolkit';
import type { EffectMiddleware } from 'redux-saga';
import { call, effectTypes, type Effect, type ForkEffect } from 'redux-saga/effects';

import { errorReporter } from '@/platform/errorReporter';

const isFork = (effect: Partial<Effect> | null | undefined): effect is ForkEffect =>
  effect?.type === effectTypes.FORK;

/**
 * If a saga throws an error, this reports the error, and ends only that saga. Without this middleware, the error would
 * end all sagas of the app.
 */
export const isolateSagaErrors: EffectMiddleware = (next) => (effect: Effect) => {
  // Every saga that handles an action is forked, also by `takeEvery` and `takeLatest`.
  if (!isFork(effect)) return next(effect);

  const { context, fn, args } = effect.payload;
  function* runAndReportError(): Generator {
    try {
      return yield call({ context, fn }, ...args);
    } catch (failure) {
      const action: Action | undefined = args.at(-1); // `takeEvery` and `takeLatest` pass the action last.
      errorReporter.captureException(failure, { extras: { workflow: fn.name, action: action?.type } });
      return undefined;
    }
  }
  // Fork `runAndReportError` in place of the saga itself.
  return next({ ...effect, payload: { ...effect.payload, fn: runAndReportError, args: [] } });
};
