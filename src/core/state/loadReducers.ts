import type { PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';

/**
 * The error of the last request. An empty object before the first request, null during a request and after a success.
 */
export type LoadError = Partial<RequestFailure> | null;

type Reducer<State, Payload> = (state: State, action: PayloadAction<Payload>) => void;

type LoadReducers<State, Name extends string, Verb extends string, Query, Data> = Record<
  `handle${Name}${Verb}Action`,
  // The reducer ignores the payload of this action, but the saga reads it.
  Reducer<State, Query>
> &
  Record<`handle${Name}SuccessAction`, Reducer<State, Data>> &
  Record<`handle${Name}FailureAction`, Reducer<State, RequestFailure>>;

/**
 * Creates the three reducers of a request whose result is stored in a slice. For the name "Brand" they are
 * `handleBrandLoadAction`, `handleBrandSuccessAction` and `handleBrandFailureAction`. `Query` is the type of the first
 * action's payload.
 */
export const createLoadReducers =
  <State extends object, Query = void>(initialState: State, { keepsData = false } = {}) =>
  <Name extends string, Field extends keyof State, Verb extends string = 'Load'>(
    name: Name,
    [isLoadingField, dataField, errorField]: [isLoading: keyof State, data: Field, error: keyof State],
    /** Replaces the word "Load" in the name of the first reducer. */
    verb = 'Load' as Verb,
  ) =>
    ({
      [`handle${name}${verb}Action`]: (state: State) => {
        Object.assign(state, { [isLoadingField]: true, [errorField]: null });
      },
      [`handle${name}SuccessAction`]: (state: State, { payload }: PayloadAction<unknown>) => {
        Object.assign(state, { [isLoadingField]: false, [dataField]: payload });
      },
      [`handle${name}FailureAction`]: (state: State, { payload }: PayloadAction<unknown>) => {
        Object.assign(state, { [isLoadingField]: false, [errorField]: payload });
        if (!keepsData) state[dataField] = initialState[dataField];
      },
    }) as LoadReducers<State, Name, NoInfer<Verb>, Query, State[Field]>;
