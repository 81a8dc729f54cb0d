/*
 * Implements the `Airbridge` methods with the native SDK. Calls go through `callSdk`, or through
 * `callSdkForResult` where the caller awaits a value. Event data first passes through
 * `removeUndefined`, and `signUp` and `signIn` set the user before they report their event.
 */
import { Airbridge as sdk, AirbridgeCategory } from 'airbridge-react-native-sdk';

import { callSdkForResult } from '@/platform/callSdkForResult';

import type { Airbridge, AirbridgeUser } from './airbridge';
import { callSdk } from './callSdk';

/** Removes undefined fields, also from nested objects. The SDK accepts JSON values only. */
const removeUndefined = (data: object): Record<string, unknown> => JSON.parse(JSON.stringify(data));

/**
 * A missing or empty field is skipped, so its setter is never called with an empty value.
 */
function setUser({ ID, email, phone }: AirbridgeUser): void {
  if (ID) sdk.setUserID(ID);
  if (email) sdk.setUserEmail(email);
  if (phone) sdk.setUserPhone(phone);
}

export const airbridge: Airbridge = {
  sendEvent: (name, data = {}) => {
    if (typeof name !== 'string') return;
    callSdk(() => {
      // The SDK expects the event's `action` as a separate argument, before all other data.
      const { action, ...customAttributes } = removeUndefined(data);
      // `{ action: 'tap', label: 'x' }` is sent as `{ action: 'tap' }` and `{ label: 'x' }`.
      // Without an action the second argument is an empty object.
      sdk.trackEvent(name, action === undefined ? {} : { action }, customAttributes);
    });
  },
  signUp: (user, options) =>
    callSdk(() => {
      setUser(user);
      sdk.trackEvent(AirbridgeCategory.SIGN_UP, removeUndefined(options));
    }),
  signIn: (user) =>
    callSdk(() => {
      setUser(user);
      sdk.trackEvent(AirbridgeCategory.SIGN_IN);
    }),
  signOut: () =>
    callSdk(() => {
      // Report the event before the user is cleared, so that it still belongs to the member who
      // signs out.
      sdk.trackEvent(AirbridgeCategory.SIGN_OUT);
      sdk.clearUser();
    }),
  getDeviceId: () =>
    callSdkForResult(
      () => new Promise<string>((resolve, reject) => void sdk.fetchDeviceUUID(resolve, reject)),
    ),
  onDeepLink: (listener) => callSdk(() => sdk.setOnDeeplinkReceived(listener)),
  onAttribution: (listener) => callSdk(() => sdk.setOnAttributionReceived(listener)),
};
