import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';
import { memberChangeAction } from '@/core/session/authSlice';

export type PushSettingKey =
  'all_recv_push' | 'recent_car_push' | 'comment_push' | 'favorite_car_push' | 'sms_recv_agree';

/** The user's settings for notifications: "Y" is on, "N" is off. Only requests contain the `device_id`. */
export type PushSettings = Record<PushSettingKey, 'Y' | 'N'> & { device_id?: string };

/** A request to switch one setting on or off. `onDone` is called at its end, also after a failure. */
export type PushToggle = { targetKey: PushSettingKey; deviceId?: string; onDone?: () => void };

/** The phone's permission status if the user has allowed notifications. All other statuses count as forbidden. */
export const AUTHORIZED = 1;

type PermissionState = {
  /** True if the user allows notifications of this app in the settings of the phone. */
  devicePermission: boolean;
  pushSettingLoading: boolean;
  pushSettingError: RequestFailure | null;
  pushLoading: boolean;
  /** The latest settings that the server has returned. Null until they are loaded. */
  pushData: PushSettings | null;
  /** Set if the latest request has failed. Then `pushData` may differ from the settings on the server. */
  pushError: RequestFailure | null;
  /**
   * True from a press of the roulette's reminder switch until the app has handled it. Meanwhile, the user may have to
   * allow notifications in the phone's settings.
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

function beginChange(state: PermissionState): void {
  state.pushSettingLoading = true;
  state.pushSettingError = null;
}

function storeSettings(state: PermissionState, { payload }: PayloadAction<PushSettings>): void {
  state.pushData = payload;
  state.pushError = null;
}

function finishChange(state: PermissionState, action: PayloadAction<PushSettings>): void {
  storeSettings(state, action);
  state.pushSettingLoading = false;
}

function failChange(state: PermissionState, { payload }: PayloadAction<RequestFailure>): void {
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
    handlePushSetLoadAction: (state, _toggle: PayloadAction<PushToggle>) => beginChange(state),
    handlePushSetSuccessAction: finishChange,
    handlePushSetFailureAction: failChange,
    handlePushSetLoadAllAction: (state, _record: PayloadAction<PushSettings>) => beginChange(state),
    handlePushSetLoadAllSuccessAction: finishChange,
    handlePushSetLoadAllFailureAction: failChange,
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
