import { call, take } from 'redux-saga/effects';

import { getRefusal } from '@/core/api/requestFailure';
import { getStore } from '@/core/state/store';

import { getMember } from './watchMember';

/**
 * Sends a request. If its session was refused, it waits for the login that has opened, and sends it once more for
 * the same member. Somebody else may sign in there.
 */
export function* callThroughLogin<Input, Data>(request: (input: Input) => Promise<Data>, input: Input) {
  const member = getMember();
  try {
    return (yield call(request, input)) as Data;
  } catch (failure) {
    if (!member || getRefusal(failure)?.status !== 401) throw failure;
    while (getStore().getState().auth.isExpired) yield take('*');
    if (getMember() !== member) throw failure;
    return (yield call(request, input)) as Data;
  }
}
