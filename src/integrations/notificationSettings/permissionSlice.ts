import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';
import { memberChangeAction } from '@/core/session/authSlice';

export type PushSettingKey =
  'all_recv_push' | 'recent_car_push' | 'comment_push' | 'favorite_car_push' | 'sms_recv_agree';

/** `device_id` stands in requests only. */
export type PushSettings = Record<PushSettingKey, 'Y' | 'N'> & { device_id?: string };

/** `onDone` runs when the toggle has ended, one way or the other. */
export type PushToggle = { targetKey: PushSettingKey; deviceId?: string; onDone?: () => void };

/** The status of the push service that counts as granted. A provisional one does not. */
export const AUTHORIZED = 1;

type PermissionState = {
  /** Whether the system allows notifications, as it was last read. */
  devicePermission: boolean;
  pushSettingLoading: boolean;
  pushSettingError: RequestFailure | null;
  pushLoading: boolean;
  /** As the server has last told them. */
  pushData: PushSettings | null;
  /** Why they could not be read since: they may have changed. */
  pushError: RequestFailure | null;
  /** The roulette's reminder switch was pressed, and may have led to the system settings. */
  isKavrinRunClickedOn: boolean;
};

const noSettings = {
  pushSettingLoading: false,
  pushSettingError: null,
  pushLoading: false,
  pushData: null,
  pushError: null,
};

const initialState: PermissionState = { devicePermission: false, ...noSettings, isKavrinRunClickedOn: false };

function startPost(state: PermissionState): void {
  state.pushSettingLoading = true;
  state.pushSettingError = null;
}

function holdRecord(state: PermissionState, { payload }: PayloadAction<PushSettings>): void {
  state.pushData = payload;
  state.pushError = null;
}

function finishPost(state: PermissionState, action: PayloadAction<PushSettings>): void {
  holdRecord(state, action);
  state.pushSettingLoading = false;
}

function failPost(state: PermissionState, { payload }: PayloadAction<RequestFailure>): void {
  state.pushSettingError = payload;
  state.pushSettingLoading = false;
}

export const permissionSlice = createSlice({
  name: 'Permission',
  initialState,
  reducers: {
    handlePushDataLoadAction: (state, _deviceId: PayloadAction<string | undefined>) => {
      state.pushLoading = true;
      state.pushError = null;
    },
    handlePushDataSuccessAction: (state, action: PayloadAction<PushSettings>) => {
      holdRecord(state, action);
      state.pushLoading = false;
    },
    handlePushDataFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.pushError = payload;
      state.pushLoading = false;
    },
    handlePushSetLoadAction: (state, _toggle: PayloadAction<PushToggle>) => startPost(state),
    handlePushSetSuccessAction: finishPost,
    handlePushSetFailureAction: failPost,
    handlePushSetLoadAllAction: (state, _record: PayloadAction<PushSettings>) => startPost(state),
    handlePushSetLoadAllSuccessAction: finishPost,
    handlePushSetLoadAllFailureAction: failPost,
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
  handlePushSetFailureAction,
  handlePushSetLoadAllAction,
  handlePushSetLoadAllSuccessAction,
  handlePushSetLoadAllFailureAction,
  updateDevicePermissionAction,
  handleKavrinRunPushAction,
} = permissionSlice.actions;
