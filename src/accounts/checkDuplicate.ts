import type { UnknownAction } from '@reduxjs/toolkit';
import { call, put } from 'redux-saga/effects';

import { getRefusal } from '@/core/api/requestFailure';
import { showFailure } from '@/ui/overlays/showFailure';

import { requestCheckDuplicateUser } from './authApi';
import { getRefusalMessage } from './showGeneralError';

export type EmailOrNickname = Parameters<typeof requestCheckDuplicateUser>[0];
/** These functions create the actions to dispatch. `taken` gets the server's message for the user. */
type ResultActions = { free: () => UnknownAction; taken: (message: string) => UnknownAction[] };

/** The server's status if somebody else has the address or the nickname. */
const TAKEN = 409;

/** A saga that checks if an e-mail address or a nickname is free. If the check fails, a toast informs the user. */
export function* checkDuplicate(emailOrNickname: EmailOrNickname, { free, taken }: ResultActions) {
  try {
    yield call(requestCheckDuplicateUser, emailOrNickname);
    yield put(free());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (refusal?.status === TAKEN) {
      for (const action of taken(getRefusalMessage(refusal))) yield put(action);
    } else {
      showFailure(failure, getRefusalMessage);
    }
  }
}

/** Asks the server if somebody has this e-mail address or nickname. Rejects if the request fails. */
export const isTaken = (emailOrNickname: EmailOrNickname): Promise<boolean> =>
  requestCheckDuplicateUser(emailOrNickname).then(
    () => false,
    (failure: unknown) => {
      if (getRefusal(failure)?.status === TAKEN) return true;
      throw failure;
    },
  );
