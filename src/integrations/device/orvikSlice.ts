/*
 * Keeps the remote variables in the Redux store, starting with the defaults until an action brings
 * another set.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { DEFAULT_REMOTE_VARIABLES, type RemoteVariables } from './remoteVariables';

type OrvikState = { variable: RemoteVariables };

const initialState: OrvikState = { variable: DEFAULT_REMOTE_VARIABLES };

export const orvikSlice = createSlice({
  name: 'Orvik',
  initialState,
  reducers: {
    handleOrvikVariableSetAction: (state, { payload }: PayloadAction<RemoteVariables>) => {
      // Replaces the whole object without merging, so variables missing from the payload lose
      // their earlier value.
      state.variable = payload;
    },
  },
});

export const { handleOrvikVariableSetAction } = orvikSlice.actions;
