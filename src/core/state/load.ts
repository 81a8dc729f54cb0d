import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { call, put, takeLatest } from 'redux-saga/effects';

import { toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';

/**
 * The one worker of all requests that run alike.
 * `request` gives what the success action carries, and rejects for the failure action, if anything follows from one.
 */
export const load = <Input, Data>(
  request: (input: Input) => Promise<Data>,
  success: (data: Data) => UnknownAction,
  failure?: (failure: RequestFailure) => UnknownAction,
) =>
  function* ({ payload }: PayloadAction<Input>) {
    try {
      const data: Data = yield call(request, payload);
      yield put(success(data));
    } catch (thrown) {
      if (failure) yield put(failure(toRequestFailure(thrown)));
    }
  };

/** Runs `load` on every `start`. The answer to an earlier one is dropped. */
export const loadLatest = <Input, Data>(
  start: { (input: Input): PayloadAction<Input>; type: string },
  request: (input: Input) => Promise<Data>,
  ends: [success: (data: Data) => UnknownAction, failure?: (failure: RequestFailure) => UnknownAction],
) => takeLatest(start, load(request, ...ends));
