import type { UnknownAction } from '@reduxjs/toolkit';
import { call, put } from 'redux-saga/effects';

import { getRefusal } from '@/core/api/requestFailure';
import { showFailure } from '@/ui/overlays/showFailure';

import { requestCheckDuplicateUser } from './authApi';
import { getRefusalMessage } from './showGeneralError';

type Asked = Parameters<typeof requestCheckDuplicateUser>[0];
type Verdicts = { free: () => UnknownAction; taken: (message: string) => UnknownAction[] };

const TAKEN = 409;

/** Asks whether an e-mail address or a nickname is free. Without a verdict the field keeps what was typed. */
export function* checkDuplicate(asked: Asked, { free, taken }: Verdicts) {
  try {
    yield call(requestCheckDuplicateUser, asked);
    yield put(free());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (refusal?.status === TAKEN) for (const action of taken(getRefusalMessage(refusal))) yield put(action);
    else showFailure(failure, getRefusalMessage);
  }
}

export const isTaken = (asked: Asked): Promise<boolean> =>
  requestCheckDuplicateUser(asked).then(
    () => false,
    (failure: unknown) => {
      if (getRefusal(failure)?.status === TAKEN) return true;
      throw failure;
    },
  );
