import type { Action } from '@reduxjs/toolkit';
import { call, race, take } from 'redux-saga/effects';

/**
 * Creates a saga worker that runs `worker`, and cancels it when a matching action is dispatched. For example, the check
 * of a nickname ends when the user edits the nickname or closes the form. Otherwise the result of the check would
 * appear beside the new text.
 */
export const cancelOnAction = <Request>(
  isCancelling: (action: Action) => boolean,
  worker: (request: Request) => unknown,
) =>
  function* (request: Request) {
    yield race([call(worker, request), take(isCancelling)]);
  };
