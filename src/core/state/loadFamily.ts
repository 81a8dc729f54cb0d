import type { PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';

/** Empty before the first load, null from the start of a load until one fails. */
export type LoadError = Partial<RequestFailure> | null;

type Reducer<State, Payload> = (state: State, action: PayloadAction<Payload>) => void;

type Family<State, Name extends string, Query, Data> = Record<
  `handle${Name}LoadAction`,
  Reducer<State, Query>
> &
  Record<`handle${Name}SuccessAction`, Reducer<State, Data>> &
  Record<`handle${Name}FailureAction`, Reducer<State, RequestFailure>>;

function write<State extends object>(state: State, field: keyof State | null, value: unknown): void {
  if (field) Object.assign(state, { [field]: value });
}

/**
 * Makes the three reducers of a request that only fills fields of a slice: `handle<name>LoadAction`,
 * `…SuccessAction` and `…FailureAction`. A failure puts the data back to its initial value, unless `keepsData`.
 * Null stands for a flag or an error that nobody would read.
 * `Query` is the payload of the load action, which only the saga reads.
 */
export const loadFamily =
  <State extends object, Query = void>(initialState: State, { keepsData = false } = {}) =>
  <Name extends string, Field extends keyof State>(
    name: Name,
    [fetching, data, error]: [fetching: keyof State | null, data: Field, error: keyof State | null],
  ) =>
    ({
      [`handle${name}LoadAction`]: (state: State) => {
        write(state, fetching, true);
        write(state, error, null);
      },
      [`handle${name}SuccessAction`]: (state: State, { payload }: PayloadAction<unknown>) => {
        write(state, fetching, false);
        write(state, data, payload);
      },
      [`handle${name}FailureAction`]: (state: State, { payload }: PayloadAction<unknown>) => {
        write(state, fetching, false);
        write(state, error, payload);
        if (!keepsData) state[data] = initialState[data];
      },
    }) as Family<State, Name, Query, State[Field]>;
