import { call, select, take } from 'redux-saga/effects';

import { getRefusal } from '@/core/api/requestFailure';
import type { RootState } from '@/core/state/store';

const selectSession = ({ auth }: RootState) => auth;

/** Sends a request. If its session was refused, it waits for the login that has opened, and sends it once more. */
export function* callThroughLogin<Input, Data>(request: (input: Input) => Promise<Data>, input: Input) {
  try {
    return (yield call(request, input)) as Data;
  } catch (failure) {
    if (getRefusal(failure)?.status !== 401) throw failure;
    let session: RootState['auth'] = yield select(selectSession);
    while (session.isExpired) {
      yield take('*');
      session = yield select(selectSession);
    }
    if (session.accessToken === null) throw failure;
    return (yield call(request, input)) as Data;
  }
}
