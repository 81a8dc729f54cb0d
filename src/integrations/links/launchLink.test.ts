/*
 * Simulates starts of the app and checks which link `getInitialURL` chooses, and whether updates
 * may then restart the app. `launchWith` sets the answer of the link sources, runs one launch and
 * waits for the work that `getInitialURL` leaves running. Storage is emptied before a test but not
 * between two launches within it, so a second launch sees what the first one stored. The recorded
 * restarts and events start empty in the same way.
 */
import { Linking } from 'react-native';

import '@/shell/store';
import { storage } from '@/core/state/storage';
import { airbridge } from '@/platform/airbridge';
import { braze } from '@/platform/braze';
import { codePush } from '@/platform/codePush';
import { facebook } from '@/platform/facebook';
import { pushMessaging, type PushData } from '@/platform/push';
import { Toast } from '@/ui/overlays/Toast';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import { getInitialURL } from './launchLink';

const service = runService();

type Sources = {
  saved?: string;
  system?: string;
  braze?: string;
  push?: PushData;
  facebook?: string;
};

const events: unknown[] = [];
/**
 * `jest.mocked` changes only the type, so `openURL` has to be a mock already. Its calls are
 * cleared before each test.
 */
const openLater = jest.mocked(Linking.openURL);
let restarts: string[];

/**
 * A source that is left out answers null, which means that it has no link.
 */
async function launchWith(sources: Sources): Promise<string> {
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue(sources.system ?? null);
  jest.spyOn(braze, 'getInitialUrl').mockResolvedValue(sources.braze ?? null);
  jest
    .spyOn(pushMessaging, 'getInitialNotification')
    .mockResolvedValue(sources.push ? { data: sources.push } : null);
  jest.spyOn(facebook, 'fetchDeferredAppLink').mockResolvedValue(sources.facebook ?? null);
  const link = await getInitialURL();
  await settled(); // `getInitialURL` doesn't wait for the update check, nor for the deferred link.
  return link;
}

beforeEach(async () => {
  await storage.clear();
  await storage.setItem('deviceIdFromOrvik', 'device-1');
  restarts = [];
  events.length = 0;
  openLater.mockClear();
  jest.spyOn(codePush, 'allowRestart').mockImplementation(() => void restarts.push('allowed'));
  jest.spyOn(codePush, 'disallowRestart').mockImplementation(() => void restarts.push('held back'));
  // Null means that there is no update, so `checkUpdateForLink` stops before it stores the link. A
  // stored link would win at the next launch.
  jest.spyOn(codePush, 'checkForUpdate').mockResolvedValue(null);
  jest.spyOn(airbridge, 'sendEvent').mockImplementation((name, data) => void events.push([name, data]));
});
afterEach(() => jest.restoreAllMocks());

const LINK_DOMAIN = `http://link.${process.env.EXPO_PUBLIC_SERVICE_DOMAIN}`;
const DYNAMIC = `${LINK_DOMAIN}/?link=kavrin%3A%2F%2Finvite&utm_source=news`;
const WITH_ID = 'https://example.com/?deep_link_id=kavrin%3A%2F%2Fcar%2F7';

// The rows follow the order in `findLaunchLink`: Braze, push, dynamic link, `deep_link_id`, and
// last the plain link of the operating system.
test.each<[string, Sources, string]>([
  ['Braze is preferred to a push', { braze: 'kavrin://a', push: { deeplink: 'kavrin://b' } }, 'kavrin://a'],
  [
    'a push is preferred to a dynamic link',
    { push: { deeplink: 'kavrin://b' }, system: DYNAMIC, facebook: 'kavrin://f' },
    'kavrin://b',
  ],
  [
    'a dynamic link is preferred to a deep_link_id in its query',
    { system: `${DYNAMIC}&deep_link_id=kavrin%3A%2F%2Ftos` },
    'kavrin://invite',
  ],
  [
    'a link of the link domain that contains no other link opens itself',
    { system: `${LINK_DOMAIN}/car/7` },
    `${LINK_DOMAIN}/car/7`,
  ],
  [
    'a deep_link_id is preferred to the link that contains it',
    { system: WITH_ID, facebook: 'kavrin://f' },
    'kavrin://car/7',
  ],
  ['the link of the operating system opens if there is no other', { system: 'kavrin://tos' }, 'kavrin://tos'],
  [
    'an empty deep_link_id is ignored',
    { system: 'kavrin://tos?deep_link_id=' },
    'kavrin://tos?deep_link_id=',
  ],
  [
    'the link of the operating system is preferred to a push without a deeplink',
    { push: { uri: 'kavrin://b' }, system: 'kavrin://tos' },
    'kavrin://tos',
  ],
])('%s', async (_, sources, link) => {
  expect(await launchWith(sources)).toBe(link);
  expect(restarts).toEqual(['held back']);
  expect(codePush.checkForUpdate).toHaveBeenCalledTimes(1);
  // Two rows also offer a Facebook link, but a push or a `deep_link_id` ends the search before
  // Facebook is asked.
  expect(openLater).not.toHaveBeenCalled();
});

test.each([undefined, 'kavrin://tos'])(
  'the link of an advertisement opens once, a moment after the first launch by %s',
  async (system) => {
    await launchWith({ system, facebook: 'kavrin://f' });
    // The first launch has stored that Facebook was asked, so this one returns before asking
    // again.
    await launchWith({ system, facebook: 'kavrin://f' });
    expect(openLater.mock.calls).toEqual([['kavrin://f']]);
    // Without a system link, the launch also records 'allowed', because `getInitialURL` itself
    // found nothing. The advertised link holds restarts back afterwards, hence no exact list here.
    expect(restarts).toContain('held back');
  },
);

// The first value makes `decodeURIComponent` throw, and the second is only a space without a
// scheme. `isValidLink` refuses both, so the whole system link opens instead.
test.each([
  ['cut off in the middle of an escape sequence', 'https://a.b/?deep_link_id=kavrin%3A%2F%2Fcar%2'],
  ['not a link', 'https://a.b/?deep_link_id=%20'],
])('a deep_link_id that is %s is ignored', async (_, system) => {
  expect(await launchWith({ system })).toBe(system);
});

test('without any link the first screen opens, and updates may restart the app', async () => {
  expect(await launchWith({})).toBe('kavrin://splash');
  expect(restarts).toEqual(['allowed']);
  // The check at the launch runs only for a link that was found, because its purpose is to carry
  // that link over the restart.
  expect(codePush.checkForUpdate).not.toHaveBeenCalled();
});

test('if a source of links fails, the next one is read', async () => {
  await launchWith({ push: { deeplink: 'kavrin://b' } });
  // Fails only once, which hits the first read of `getInitialURL`, the one for a saved link. The
  // push set by the launch above is still in place and becomes the answer.
  jest.spyOn(storage, 'getItem').mockRejectedValueOnce(new Error('locked'));
  jest.spyOn(Linking, 'getInitialURL').mockRejectedValue(new Error('no activity'));
  jest.spyOn(braze, 'getInitialUrl').mockRejectedValue(new Error('no key'));
  expect(await getInitialURL()).toBe('kavrin://b');
  // Throws at once instead of returning a rejected promise; both kinds of failure must count as
  // "no link".
  jest.spyOn(pushMessaging, 'getInitialNotification').mockImplementation(() => {
    throw new Error('no play services');
  });
  expect(await getInitialURL()).toBe('kavrin://splash');
});

test('the first screen opens if no SDK answers', async () => {
  jest.useFakeTimers();
  const silence = () => new Promise<never>(() => undefined);
  jest.spyOn(Linking, 'getInitialURL').mockImplementation(silence);
  jest.spyOn(braze, 'getInitialUrl').mockImplementation(silence);
  jest.spyOn(pushMessaging, 'getInitialNotification').mockImplementation(silence);
  jest.spyOn(facebook, 'fetchDeferredAppLink').mockImplementation(silence);
  const launch = getInitialURL();
  // The sources are asked one after another, with a limit of 2000 ms each. Three silent ones take
  // 6000 ms, so 10,000 ms are enough. The Facebook call isn't awaited.
  await jest.advanceTimersByTimeAsync(10_000);
  jest.useRealTimers();
  expect(await launch).toBe('kavrin://splash');
});

test('a link that was stored before an update opens once, without another update check', async () => {
  await storage.setItem('savedDeepLink', 'kavrin://pointStore');
  expect(await launchWith({ braze: 'kavrin://a' })).toBe('kavrin://pointStore');
  // Has to come before the second launch, which finds the Braze link and does check for an update.
  expect(codePush.checkForUpdate).not.toHaveBeenCalled();
  // The saved link was removed when it was read; otherwise it would open at every start.
  expect(await launchWith({ braze: 'kavrin://a' })).toBe('kavrin://a');
});

test('an update is installed at once, with a toast, and the link is stored for the restart', async () => {
  const show = jest.spyOn(Toast, 'show');
  const sync = jest.spyOn(codePush, 'sync');
  jest
    .spyOn(codePush, 'checkForUpdate')
    .mockResolvedValue({ label: 'v2', isMandatory: false, failedInstall: false });
  expect(await launchWith({ system: 'kavrin://tos' })).toBe('kavrin://tos');
  // The check runs beside the launch, so it gets one more turn to store the link and start the
  // installation.
  await new Promise(setImmediate);
  expect(await storage.getItem('savedDeepLink')).toBe('kavrin://tos');
  expect(sync.mock.calls[0]?.[0]).toMatchObject({ installMode: 'immediate' });
  expect(show).toHaveBeenCalledWith('앱을 최신 상태로 업데이트 하기 위해 재시작합니다. 잠시만 기다려주세요~');
});

test('the push that launched the app gets its receipts, even when another link opens', async () => {
  // An empty `deeplink` lets the search go on to the dynamic link, but `handleLaunchPush` has
  // reported the push by then.
  const data = { agent: 'orvik', deviceId: 'd', messageId: 'm', id_batch_push_info: '5', deeplink: '' };
  expect(await launchWith({ push: data, system: DYNAMIC })).toBe('kavrin://invite');
  const posts = () => service.current.requests.map(({ method, url }) => `${method} ${url.pathname}`);
  // The launch doesn't wait for the receipts, and their order isn't fixed.
  await waitUntil(() => posts().length >= 2);
  expect(posts()).toEqual(
    expect.arrayContaining(['POST /api/orvik/device/d/message/m/read', 'POST /v7/notification/fcm/open']),
  );
  expect(events).toEqual([['utm_test', { action: 'app', attributes: { utm_source: 'news' } }]]);
});

async function waitUntil(isDone: () => boolean): Promise<void> {
  // Gives up silently after 100 turns of 10 ms, about one second; the expectation after the call
  // then shows what is absent.
  for (let turn = 0; turn < 100 && !isDone(); turn += 1) await new Promise((done) => setTimeout(done, 10));
}
