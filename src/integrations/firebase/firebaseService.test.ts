/*
 * Checks what `postFcmToken` and `getUtmParameters` send out, with spies on the platform objects
 * and a fake sender in place of the main server. A registration has to reach both the server and
 * Braze, or neither of them if no token can be had. The campaign event is tested with links that
 * do and don't carry a campaign.
 */
import { Linking } from 'react-native';

import { settings } from '@/core/config/settings';
import { storage } from '@/core/state/storage';
import { airbridge } from '@/platform/airbridge';
import { braze } from '@/platform/braze';
import { firebase } from '@/platform/firebase';
import { pushMessaging } from '@/platform/push';

import { buildShortLink, getUtmParameters, postFcmToken, setPushTokenSender } from './firebaseService';

// This doesn't undo `setPushTokenSender`, whose function stays in the module, so a test that calls
// `postFcmToken` sets its own sender.
afterEach(() => jest.restoreAllMocks());

// The last column is the number of calls of `getToken`: a given token makes that call unnecessary.
test.each([
  ['the given token', 'given', 'given', 0],
  ['without one the current token', undefined, 'current', 1],
])('registers %s', async (_, token, registered, asked) => {
  // The sender fails on purpose: `postFcmToken` must still resolve and still register the token
  // with Braze.
  const request = jest.fn().mockRejectedValue(new Error('offline'));
  setPushTokenSender(request);
  const registerWithBraze = jest.spyOn(braze, 'registerPushToken');
  const getToken = jest.spyOn(pushMessaging, 'getToken').mockResolvedValue('current');
  jest.spyOn(firebase, 'getInstallationId').mockResolvedValue('installation');
  await storage.setItem('app_version', '8.3.3.7');

  await postFcmToken({ token, idfa: 'ad' });

  expect(request).toHaveBeenCalledWith({
    device_token: registered,
    device_id: 'installation',
    device_type: 'android',
    app_version: '8.3.3.7',
    ad_id: 'ad',
  });
  expect(registerWithBraze).toHaveBeenCalledWith(registered);
  expect(getToken).toHaveBeenCalledTimes(asked);
});

test('without a push service nothing is registered, and the promise rejects', async () => {
  const request = jest.fn();
  setPushTokenSender(request);
  // The token is awaited before anything is sent, so this rejection ends `postFcmToken` early.
  jest.spyOn(pushMessaging, 'getToken').mockRejectedValue(new Error('no push service'));
  await expect(postFcmToken({ idfa: 'ad' })).rejects.toThrow('no push service');
  expect(request).not.toHaveBeenCalled();
});

const campaign = { utm_source: 'lumo_source', utm_medium: 'lumo_medium', utm_campaign: 'lumo_camp' };

test.each([
  ['a link of the app', () => buildShortLink(), campaign],
  ['another address', () => `${settings.webHost.pro}/?utm_source=x`, undefined],
  ['nothing', () => null, undefined],
])('an app launched by %s reports its campaign', async (_, getLink, attributes) => {
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue(getLink());
  const sendEvent = jest.spyOn(airbridge, 'sendEvent');
  await getUtmParameters('sign_out');
  // The event is sent even if the link has no campaign; `attributes` is then undefined.
  expect(sendEvent).toHaveBeenCalledWith('utm_test', { action: 'sign_out', attributes });
});
