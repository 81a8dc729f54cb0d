import { AppLink, Settings } from 'react-native-fbsdk-next';

import { askKit } from '@/core/askKit';

import type { Facebook } from './facebook';
import { tellKit } from './kitCall';

export const facebook: Facebook = {
  initialize: () => tellKit(() => Settings.initializeSDK()),
  setAdvertiserTrackingEnabled: async (isEnabled) => {
    await askKit(() => Settings.setAdvertiserTrackingEnabled(isEnabled));
  },
  fetchDeferredAppLink: () => askKit(() => AppLink.fetchDeferredAppLink()),
};
