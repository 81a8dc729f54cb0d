import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import type { QueryStatus } from '@tanstack/react-query';
import { call, put, takeLatest } from 'redux-saga/effects';

import { isOutdated } from '@/core/api/query';
import { toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';

import { getStore } from './store';

/**
 * The one worker of all requests that run alike.
 * `request` gives what the success action carries, and rejects for the failure action, if anything follows from one.
 */
export const load = <Input, Data>(
  request: (input: Input) => Promise<Data>,
  success: (data: Data) => UnknownAction,
  failure?: (failure: RequestFailure) => UnknownAction,
) =>
  function* ({ payload }: PayloadAction<Input>) {
    try {
      const data: Data = yield call(request, payload);
      yield put(success(data));
    } catch (thrown) {
      if (failure) yield put(failure(toRequestFailure(thrown)));
    }
  };

/** What a screen has loaded into slices, by the type of the action: how to load it anew if it is due. */
export type ShownLoads = Map<string, (isDue?: typeof isOutdated) => void>;

/** `ScreenData` puts those of the screen in front here. */
export const screenInFront = { loads: new Map() as ShownLoads };

/** Like `load`, for what a screen goes on showing. It is loaded anew when the screen comes back to the front. */
export const loadShown = <Input, Data>(
  request: (input: Input) => Promise<Data>,
  success: (data: Data) => UnknownAction,
  failure?: (failure: RequestFailure) => UnknownAction,
) =>
  function* (action: PayloadAction<Input>) {
    const { loads } = screenInFront;
    const state = { status: 'pending' as QueryStatus, dataUpdatedAt: 0, error: null as unknown };

    async function ask(input: Input): Promise<Data> {
      state.status = 'pending';
      try {
        const data = await request(input);
        Object.assign(state, { status: 'success', dataUpdatedAt: Date.now() });
        return data;
      } catch (error) {
        Object.assign(state, { status: 'error', error });
        throw error;
      }
    }

    function follow(isDue = isOutdated): void {
      if (state.status === 'pending' || !isDue(state)) return;
      const { dispatch } = getStore();
      if (!state.dataUpdatedAt) dispatch(action);
      else
        ask(action.payload).then(
          // Another screen, or a later load of this one, may have the slice by now.
          (data) =>
            screenInFront.loads === loads && loads.get(action.type) === follow && dispatch(success(data)),
          // Nobody has asked for it: what is shown stays.
          () => undefined,
        );
    }

    loads.set(action.type, follow);
    yield* load(ask, success, failure)(action);
  };

const latest =
  (worker: typeof load) =>
  <Input, Data>(
    start: { (input: Input): PayloadAction<Input>; type: string },
    request: (input: Input) => Promise<Data>,
    ends: [success: (data: Data) => UnknownAction, failure?: (failure: RequestFailure) => UnknownAction],
  ) =>
    takeLatest(start, worker(request, ...ends));

/** Runs `load` on every `start`. The answer to an earlier one is dropped. */
export const loadLatest = latest(load);

/** Like `loadLatest`, with `loadShown`. */
export const loadLatestShown = latest(loadShown);
