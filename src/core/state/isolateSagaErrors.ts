import type { Action } from '@reduxjs/toolkit';
import type { EffectMiddleware } from 'redux-saga';
import { call, effectTypes, type Effect, type ForkEffect } from 'redux-saga/effects';

import { errorReporter } from '@/platform/errorReporter';

const isFork = (effect: Partial<Effect> | null | undefined): effect is ForkEffect =>
  effect?.type === effectTypes.FORK;

/**
 * An error that nobody catches ends the workflow in which it happens, and no other. Left alone it would climb from
 * each fork to the one that started it, and end every workflow of the app. `takeEvery` and `takeLatest` fork, too.
 */
export const isolateSagaErrors: EffectMiddleware = (next) => (effect: Effect) => {
  if (!isFork(effect)) return next(effect);

  const { context, fn, args } = effect.payload;
  function* runAlone(): Generator {
    try {
      return yield call({ context, fn }, ...args);
    } catch (failure) {
      const action: Action | undefined = args.at(-1);
      errorReporter.captureException(failure, { extras: { workflow: fn.name, action: action?.type } });
      return undefined;
    }
  }
  return next({ ...effect, payload: { ...effect.payload, fn: runAlone, args: [] } });
};
