import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

type UserState = { currentRoute: string };

const initialState: UserState = { currentRoute: '' };

export const userSlice = createSlice({
  name: 'User',
  initialState,
  reducers: {
    /** The topmost route of the root stack. */
    handleSetCurrentRouteAction: (state, { payload }: PayloadAction<string>) => {
      state.currentRoute = payload;
    },
  },
});

export const { handleSetCurrentRouteAction } = userSlice.actions;
