import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { call, put } from 'redux-saga/effects';

import { toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';

/**
 * The one worker of all requests that run alike: `takeLatest(loadAction, load(request, success, failure))`.
 * `request` gives what the success action carries, and rejects for the failure action.
 */
export const load = <Input, Data>(
  request: (input: Input) => Promise<Data>,
  success: (data: Data) => UnknownAction,
  failure: (failure: RequestFailure) => UnknownAction,
) =>
  function* ({ payload }: PayloadAction<Input>) {
    try {
      const data: Data = yield call(request, payload);
      yield put(success(data));
    } catch (thrown) {
      yield put(failure(toRequestFailure(thrown)));
    }
  };
