import { select, take } from 'redux-saga/effects';

import { getRefusal } from '@/core/api/requestFailure';
import type { RootState } from '@/core/state/store';

/** Whether a request that was refused for its old session may go out again. The login opens over the screen. */
export function* hasNewSession(failure: unknown) {
  if (getRefusal(failure)?.status !== 401) return false;
  const selectSession = ({ auth }: RootState) => auth;
  let session: RootState['auth'] = yield select(selectSession);
  while (session.isExpired) {
    yield take('*');
    session = yield select(selectSession);
  }
  return session.accessToken !== null;
}
