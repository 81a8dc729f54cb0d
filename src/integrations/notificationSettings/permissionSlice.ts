import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

type PermissionState = {
  /** The roulette's reminder switch was pressed, and may have led to the system settings. */
  isKavrinRunClickedOn: boolean;
};

const initialState: PermissionState = { isKavrinRunClickedOn: false };

export const permissionSlice = createSlice({
  name: 'Permission',
  initialState,
  reducers: {
    handleKavrinRunPushAction: (state, { payload }: PayloadAction<boolean>) => {
      state.isKavrinRunClickedOn = payload;
    },
  },
});

export const { handleKavrinRunPushAction } = permissionSlice.actions;
