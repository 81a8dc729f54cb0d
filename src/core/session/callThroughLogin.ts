import { call, select, take } from 'redux-saga/effects';

import { getRefusal } from '@/core/api/requestFailure';
import type { RootState } from '@/core/state/store';

import { memberKeyOf } from './authSlice';

const selectSession = ({ auth }: RootState) => auth;

/**
 * Sends a request. If its session was refused, it waits for the login that has opened, and sends it once more for
 * the same member. Somebody else may sign in there.
 */
export function* callThroughLogin<Input, Data>(request: (input: Input) => Promise<Data>, input: Input) {
  try {
    return (yield call(request, input)) as Data;
  } catch (failure) {
    if (getRefusal(failure)?.status !== 401) throw failure;
    let session: RootState['auth'] = yield select(selectSession);
    const member = memberKeyOf(session);
    while (session.isExpired) {
      yield take('*');
      session = yield select(selectSession);
    }
    if (!member || memberKeyOf(session) !== member) throw failure;
    return (yield call(request, input)) as Data;
  }
}
