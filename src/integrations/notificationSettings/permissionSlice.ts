import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';
import { memberChangeAction } from '@/core/session/authSlice';

export type PushSettingKey =
  'all_recv_push' | 'recent_car_push' | 'comment_push' | 'favorite_car_push' | 'sms_recv_agree';

/** The user's settings for notifications: "Y" is on, "N" is off. Only requests contain the `device_id`. */
export type PushSettings = Record<PushSettingKey, 'Y' | 'N'> & { device_id?: string };

/** A request to switch one setting on or off. `onDone` is called at its end, also after a failure. */
export type PushToggle = { targetKey: PushSettingKey; deviceId?: string; onDone?: () => void };

/**
 * The permission status of a user who has allowed notifications. With any other status, the app treats them as
 * forbidden.
 */
export const AUTHORIZED = 1;

type PermissionState = {
  /** True if the user allows notifications of this app in the settings of the phone. */
  devicePermission: boolean;
  pushSettingLoading: boolean;
  pushSettingError: RequestFailure | null;
  pushLoading: boolean;
  /** The settings as the server has returned them last. Null until then. */
  pushData: PushSettings | null;
  /** Set if a later request has failed. The settings on the server may be different from `pushData` then. */
  pushError: RequestFailure | null;
  /**
   * True after a press of the roulette's reminder switch. The user may be in the phone's settings, and return from
   * there.
   */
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

function storeSettings(state: PermissionState, { payload }: PayloadAction<PushSettings>): void {
  state.pushData = payload;
  state.pushError = null;
}

function finishPost(state: PermissionState, action: PayloadAction<PushSettings>): void {
  storeSettings(state, action);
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
      storeSettings(state, action);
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
