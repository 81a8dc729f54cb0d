import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';
import { memberChangeAction } from '@/core/session/authSlice';

export type PushKey =
  'all_recv_push' | 'recent_car_push' | 'comment_push' | 'favorite_car_push' | 'sms_recv_agree';

/** `device_id` stands in requests only. */
export type PushSettings = Record<PushKey, 'Y' | 'N'> & { device_id?: string };

/** `onDone` runs when the toggle has ended, one way or the other. */
export type PushToggle = { targetKey: PushKey; deviceId?: string; onDone?: () => void };

/** The status of the push service that counts as granted. A provisional one does not. */
export const AUTHORIZED = 1;

type PermissionState = {
  /** Whether the system allows notifications, as it was last read. */
  devicePermission: boolean;
  /** As the server has last told them. */
  pushData: PushSettings | null;
  /** Why they could not be read since: they may have changed. */
  pushError: RequestFailure | null;
  /** The roulette's reminder switch was pressed, and may have led to the system settings. */
  isKavrinRunClickedOn: boolean;
};

const noSettings = { pushData: null, pushError: null };

const initialState: PermissionState = { devicePermission: false, ...noSettings, isKavrinRunClickedOn: false };

function holdRecord(state: PermissionState, { payload }: PayloadAction<PushSettings>): void {
  state.pushData = payload;
  state.pushError = null;
}

export const permissionSlice = createSlice({
  name: 'Permission',
  initialState,
  reducers: {
    handlePushDataLoadAction: (state, _deviceId: PayloadAction<string | undefined>) => {
      state.pushError = null;
    },
    handlePushDataSuccessAction: holdRecord,
    handlePushDataFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.pushError = payload;
    },
    handlePushSetLoadAction: (state, _toggle: PayloadAction<PushToggle>) => state,
    handlePushSetSuccessAction: holdRecord,
    handlePushSetLoadAllAction: (state, _record: PayloadAction<PushSettings>) => state,
    handlePushSetLoadAllSuccessAction: holdRecord,
    handlePushSetLoadAllFailureAction: (state, _failure: PayloadAction<RequestFailure>) => state,
    updateDevicePermissionAction: (state, { payload }: PayloadAction<number>) => {
      state.devicePermission = payload === AUTHORIZED;
    },
    handleKavrinRunPushAction: (state, { payload }: PayloadAction<boolean>) => {
      state.isKavrinRunClickedOn = payload;
    },
  },
  extraReducers: (builder) => builder.addCase(memberChangeAction, (state) => ({ ...state, ...noSettings })),
});

export const {
  handlePushDataLoadAction,
  handlePushDataSuccessAction,
  handlePushDataFailureAction,
  handlePushSetLoadAction,
  handlePushSetSuccessAction,
  handlePushSetLoadAllAction,
  handlePushSetLoadAllSuccessAction,
  handlePushSetLoadAllFailureAction,
  updateDevicePermissionAction,
  handleKavrinRunPushAction,
} = permissionSlice.actions;
