import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { call, put, takeLatest } from 'redux-saga/effects';

import { toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';

/**
 * Creates a saga that sends a request. Its result is dispatched with the `success` action, and its error with the
 * `failure` action, if there is one. The action that starts the saga has the request's input as its payload.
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

/** Runs `load` for every `start` action. If an earlier request is still running, its result is ignored. */
export const loadLatest = <Input, Data>(
  start: { (input: Input): PayloadAction<Input>; type: string },
  request: (input: Input) => Promise<Data>,
  resultActions: [
    success: (data: Data) => UnknownAction,
    failure?: (failure: RequestFailure) => UnknownAction,
  ],
) => takeLatest(start, load(request, ...resultActions));
