import { Airbridge as kit } from 'airbridge-react-native-sdk';

import { askKit } from '@/core/askKit';

import type { Airbridge } from './airbridge';
import { tellKit } from './kitCall';

/** The kit takes JSON values only: what is undefined goes, at every depth. */
const toJson = (data: object): Record<string, unknown> => JSON.parse(JSON.stringify(data));

export const airbridge: Airbridge = {
  sendEvent: (name, data = {}) => {
    if (typeof name !== 'string') return;
    tellKit(() => {
      // "action" is a field of the kit itself; all others go along as the event's own data.
      const { action, ...own } = toJson(data);
      kit.trackEvent(name, action === undefined ? {} : { action }, own);
    });
  },
  getDeviceId: () =>
    askKit(() => new Promise<string>((resolve, reject) => void kit.fetchDeviceUUID(resolve, reject))),
  onDeepLink: (listener) => tellKit(() => kit.setOnDeeplinkReceived(listener)),
  onAttribution: (listener) => tellKit(() => kit.setOnAttributionReceived(listener)),
};
