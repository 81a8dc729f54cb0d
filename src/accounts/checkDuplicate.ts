import type { UnknownAction } from '@reduxjs/toolkit';
import { call, put } from 'redux-saga/effects';

import { getRefusal } from '@/core/api/requestFailure';
import { showFailure } from '@/ui/overlays/showFailure';

import { requestCheckDuplicateUser } from './authApi';
import { getRefusalMessage } from './showGeneralError';

export type EmailOrNickname = Parameters<typeof requestCheckDuplicateUser>[0];

type ResultActionCreators = {
  createActionIfFree: () => UnknownAction;
  /** `message` is the server's explanation for the user. */
  createActionsIfTaken: (message: string) => UnknownAction[];
};

/** The server's status if somebody else has the address or the nickname. */
const TAKEN = 409;

/**
 * A saga that asks the server if an e-mail address or a nickname is free or taken, and then dispatches the actions for
 * that result. If the request fails, a toast informs the user.
 */
export function* checkDuplicate(
  emailOrNickname: EmailOrNickname,
  { createActionIfFree, createActionsIfTaken }: ResultActionCreators,
) {
  try {
    yield call(requestCheckDuplicateUser, emailOrNickname);
    yield put(createActionIfFree());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (refusal?.status === TAKEN) {
      const takenActions = createActionsIfTaken(getRefusalMessage(refusal));
      for (const action of takenActions) yield put(action);
    } else {
      showFailure(failure, getRefusalMessage);
    }
  }
}

/** Asks the server if somebody has this e-mail address or nickname. Rejects if the request fails. */
export const isEmailOrNicknameTaken = (emailOrNickname: EmailOrNickname): Promise<boolean> =>
  requestCheckDuplicateUser(emailOrNickname).then(
    () => false,
    (failure: unknown) => {
      if (getRefusal(failure)?.status === TAKEN) return true;
      throw failure;
    },
  );
