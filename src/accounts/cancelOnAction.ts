import type { Action } from '@reduxjs/toolkit';
import { call, race, take } from 'redux-saga/effects';

/**
 * Ends a worker when its form closes, or the field that it asked about changes.
 * Its answer would otherwise stand in a form, or judge a text, that it was never meant for.
 */
export const cancelOnAction = <Request>(
  isEnd: (action: Action) => boolean,
  worker: (request: Request) => unknown,
) =>
  function* (request: Request) {
    yield race([call(worker, request), take(isEnd)]);
  };
