import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { call, put } from 'redux-saga/effects';

import { toRequestFailure, type RequestFailure } from './requestFailure';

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

/** The `data` member of the main API server's reply. A failure that came as a value is thrown here. */
export function dataOf<Data>(reply: { data?: { data?: Data } }): Data {
  if (reply instanceof Error) throw reply;
  const data = reply.data?.data;
  if (data === undefined) throw new Error('The reply has no data.');
  return data;
}
