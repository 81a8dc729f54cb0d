import { Airbridge as kit, AirbridgeCategory } from 'airbridge-react-native-sdk';

import { askKit } from '@/core/askKit';

import type { Airbridge, AirbridgeUser } from './airbridge';
import { tellKit } from './kitCall';

/** The kit takes JSON values only: what is undefined goes, at every depth. */
const toJson = (data: object): Record<string, unknown> => JSON.parse(JSON.stringify(data));

function setUser({ ID, email, phone }: AirbridgeUser): void {
  if (ID) kit.setUserID(ID);
  if (email) kit.setUserEmail(email);
  if (phone) kit.setUserPhone(phone);
}

export const airbridge: Airbridge = {
  sendEvent: (name, data = {}) => {
    if (typeof name !== 'string') return;
    tellKit(() => {
      // "action" is a field of the kit itself; all others go along as the event's own data.
      const { action, ...own } = toJson(data);
      kit.trackEvent(name, action === undefined ? {} : { action }, own);
    });
  },
  signUp: (user, options) =>
    tellKit(() => {
      setUser(user);
      kit.trackEvent(AirbridgeCategory.SIGN_UP, toJson(options));
    }),
  signIn: (user) =>
    tellKit(() => {
      setUser(user);
      kit.trackEvent(AirbridgeCategory.SIGN_IN);
    }),
  signOut: () =>
    tellKit(() => {
      kit.trackEvent(AirbridgeCategory.SIGN_OUT);
      kit.clearUser();
    }),
  getDeviceId: () =>
    askKit(() => new Promise<string>((resolve, reject) => void kit.fetchDeviceUUID(resolve, reject))),
  onDeepLink: (listener) => tellKit(() => kit.setOnDeeplinkReceived(listener)),
  onAttribution: (listener) => tellKit(() => kit.setOnAttributionReceived(listener)),
};
