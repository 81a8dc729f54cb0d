import { Airbridge as sdk, AirbridgeCategory } from 'airbridge-react-native-sdk';

import { askSdk } from '@/platform/askSdk';

import type { Airbridge, AirbridgeUser } from './airbridge';
import { tellSdk } from './tellSdk';

/** The SDK takes JSON values only: what is undefined goes, at every depth. */
const toJson = (data: object): Record<string, unknown> => JSON.parse(JSON.stringify(data));

function setUser({ ID, email, phone }: AirbridgeUser): void {
  if (ID) sdk.setUserID(ID);
  if (email) sdk.setUserEmail(email);
  if (phone) sdk.setUserPhone(phone);
}

export const airbridge: Airbridge = {
  sendEvent: (name, data = {}) => {
    if (typeof name !== 'string') return;
    tellSdk(() => {
      // "action" is a field of the SDK itself; all others go along as the event's own data.
      const { action, ...own } = toJson(data);
      sdk.trackEvent(name, action === undefined ? {} : { action }, own);
    });
  },
  signUp: (user, options) =>
    tellSdk(() => {
      setUser(user);
      sdk.trackEvent(AirbridgeCategory.SIGN_UP, toJson(options));
    }),
  signIn: (user) =>
    tellSdk(() => {
      setUser(user);
      sdk.trackEvent(AirbridgeCategory.SIGN_IN);
    }),
  signOut: () =>
    tellSdk(() => {
      sdk.trackEvent(AirbridgeCategory.SIGN_OUT);
      sdk.clearUser();
    }),
  getDeviceId: () =>
    askSdk(() => new Promise<string>((resolve, reject) => void sdk.fetchDeviceUUID(resolve, reject))),
  onDeepLink: (listener) => tellSdk(() => sdk.setOnDeeplinkReceived(listener)),
  onAttribution: (listener) => tellSdk(() => sdk.setOnAttributionReceived(listener)),
};
