/*
 * Checks how `linkingConfig` receives links while the app runs, and which hosts it claims. The
 * first test captures the system listener with a mock, sends links through it and through the push
 * callback, and records what reaches `navigate`. The second compares the prefixes with the app
 * configuration.
 */
import { Linking } from 'react-native';

import { PushNotificationManager } from '@/integrations/push/PushNotificationManager';
import * as appVersionCheck from '@/integrations/updates/appVersionCheck';

import { linkingConfig } from './linkingConfig';
import appConfig from '../../../app.config';

test('links that arrive while the app runs open until the subscription ends', () => {
  const checkStore = jest.spyOn(appVersionCheck, 'checkForceAppUpdate').mockResolvedValue();
  const systemListeners: ((event: { url: string }) => void)[] = [];
  const remove = jest.fn();
  jest.spyOn(Linking, 'addEventListener').mockImplementation((_, listener) => {
    systemListeners.push(listener);
    return { remove } as never;
  });
  const opened: string[] = [];
  const unsubscribe = linkingConfig.subscribe!((link) => opened.push(link))!;

  const domain = `http://link.${process.env.EXPO_PUBLIC_SERVICE_DOMAIN}`;
  systemListeners[0]!({ url: 'kavrin://tos' });
  systemListeners[0]!({ url: `${domain}/?link=kavrin%3A%2F%2Finvite` });
  // `deeplink` wins over `uri`, an empty `deeplink` falls back to `uri`, and a push without data
  // opens nothing. The paths `a` and `b` belong to no screen, so these links go to `navigate`
  // instead of opening a screen on top.
  PushNotificationManager.onNotificationReceived({ data: { deeplink: 'kavrin://a', uri: 'kavrin://b' } });
  PushNotificationManager.onNotificationReceived({ data: { deeplink: '', uri: 'kavrin://b' } });
  PushNotificationManager.onNotificationReceived({});
  expect(opened).toEqual(['kavrin://tos', 'kavrin://invite', 'kavrin://a', 'kavrin://b']);
  expect(checkStore.mock.calls).toEqual([[]]);

  unsubscribe();
  expect(remove).toHaveBeenCalledTimes(1);
});

test('the app opens links to exactly the hosts that are registered with Android and iOS', () => {
  const { scheme, ios, android } = appConfig;
  const androidHosts = android?.intentFilters?.flatMap(({ data }) => data ?? []).map(({ host }) => host);
  // The first prefix must stay the app's own scheme, which has no host to compare.
  const [appLink, ...webLinks] = linkingConfig.prefixes!;
  const hosts = webLinks.map((prefix) => new URL(prefix).hostname).sort();
  expect(appLink).toBe(`${scheme}://`);
  expect(androidHosts?.sort()).toEqual(hosts);
  expect(ios?.associatedDomains?.sort()).toEqual(hosts.map((host) => `applinks:${host}`));
});
