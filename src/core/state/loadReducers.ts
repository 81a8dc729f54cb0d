import type { PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';

/** Empty before the first load, null from the start of a load until one fails. */
export type LoadError = Partial<RequestFailure> | null;

type Reducer<State, Payload> = (state: State, action: PayloadAction<Payload>) => void;

type Family<State, Name extends string, Verb extends string, Query, Data> = Record<
  `handle${Name}${Verb}Action`,
  Reducer<State, Query>
> &
  Record<`handle${Name}SuccessAction`, Reducer<State, Data>> &
  Record<`handle${Name}FailureAction`, Reducer<State, RequestFailure>>;

/**
 * Makes the three reducers of a request that only fills fields of a slice: `handle<name>LoadAction`,
 * `…SuccessAction` and `…FailureAction`. A failure puts the data back to its initial value, unless `keepsData`.
 * `Query` is the payload of the load action, which only the saga reads. `verb` replaces the "Load" in its name.
 */
export const createLoadReducers =
  <State extends object, Query = void>(initialState: State, { keepsData = false } = {}) =>
  <Name extends string, Field extends keyof State, Verb extends string = 'Load'>(
    name: Name,
    [fetching, data, error]: [fetching: keyof State, data: Field, error: keyof State],
    verb = 'Load' as Verb,
  ) =>
    ({
      [`handle${name}${verb}Action`]: (state: State) => {
        Object.assign(state, { [fetching]: true, [error]: null });
      },
      [`handle${name}SuccessAction`]: (state: State, { payload }: PayloadAction<unknown>) => {
        Object.assign(state, { [fetching]: false, [data]: payload });
      },
      [`handle${name}FailureAction`]: (state: State, { payload }: PayloadAction<unknown>) => {
        Object.assign(state, { [fetching]: false, [error]: payload });
        if (!keepsData) state[data] = initialState[data];
      },
    }) as Family<State, Name, NoInfer<Verb>, Query, State[Field]>;
