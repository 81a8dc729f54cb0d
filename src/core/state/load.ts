import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { call, put, takeLatest } from 'redux-saga/effects';

import { toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';

/** Creates a saga that sends a request, and then dispatches `success` with the data, or `failure` with the error. */
export const createLoadSaga = <Input, Data>(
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

/**
 * Sends a request whenever the `start` action is dispatched, and dispatches one of the `resultActions` afterwards. Only
 * the latest request counts: if an earlier one is still in flight, its result is ignored.
 */
export const takeLatestAndLoad = <Input, Data>(
  start: { (input: Input): PayloadAction<Input>; type: string },
  request: (input: Input) => Promise<Data>,
  resultActions: [
    success: (data: Data) => UnknownAction,
    failure?: (failure: RequestFailure) => UnknownAction,
  ],
) => takeLatest(start, createLoadSaga(request, ...resultActions));
