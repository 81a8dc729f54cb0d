import { select, take } from 'redux-saga/effects';

import { getRefusal } from '@/core/api/requestFailure';
import type { RootState } from '@/core/state/store';

import { memberKeyOf } from './authSlice';

/**
 * Whether a request that was refused for its old session may go out again. The login opens over the screen, and
 * there somebody else may sign in.
 */
export function* hasNewSession(failure: unknown) {
  if (getRefusal(failure)?.status !== 401) return false;
  const selectSession = ({ auth }: RootState) => auth;
  let session: RootState['auth'] = yield select(selectSession);
  const member = memberKeyOf(session);
  while (session.isExpired) {
    yield take('*');
    session = yield select(selectSession);
  }
  return member !== null && memberKeyOf(session) === member;
}
