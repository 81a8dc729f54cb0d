/*
 * Tests the two ways in which the app gets newer code: the store check, which shows an alert, and
 * the over-the-air update, which goes through `codePush`. The store tests set the server's answer
 * in `versions` and `context`, then read the recorded alert calls. The over-the-air tests replace
 * the answers of `codePush`, then look at the options given to `sync` and at the values left in
 * storage. The last group renders the hook, which joins both ways. The variables and the spies at
 * the top are shared, so they are reset before each test.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { Alert, AppState, Linking, type AppStateStatus } from 'react-native';

import { getEnv, toggleEnv } from '@/core/config/environment';
import * as platformFlags from '@/core/config/platformFlags';
import { storage } from '@/core/state/storage';
import { codePush, type InstalledRelease, type RemoteRelease } from '@/platform/codePush';
import { device } from '@/platform/device';
import { errorReporter } from '@/platform/errorReporter';
import { Toast } from '@/ui/overlays/Toast';
import { version as versionRoutes } from '@service/features/version';
import { runService } from '@test/service';

import { checkForceAppUpdate, compareUpperVersion, needUpdate } from './appVersionCheck';
import { checkOverTheAirUpdate, onSyncStatusChange, recordAppVersions } from './sync';
import { useCodePushSync } from './useCodePushSync';

/** The minimum and the recommended version in the server's answer. If undefined, the test server has its own. */
let versions: string[] | undefined;
/**
 * Sent along with `versions`, and only if those are set. While it is empty, the alert falls back
 * to its default texts.
 */
let context = {};

/**
 * `versions` is read at each request, so a test can set it while the service is running already.
 * For example, ['8.3.0', '8.4.0'] is sent as [{ value: '8.3.0' }, { value: '8.4.0' }], with the
 * minimum first.
 */
const service = runService({
  overrides: versionRoutes.map((route) => ({
    ...route,
    handle: (request) =>
      versions
        ? { body: { data: { versions: versions.map((value) => ({ value })), context } } }
        : route.handle(request),
  })),
});

/**
 * Nothing answers the replaced alert, so a button or `onDismiss` runs only when a test calls it.
 */
const alert = jest.spyOn(Alert, 'alert').mockReturnValue();
const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
const sync = jest.spyOn(codePush, 'sync');

/** Call this between two alerts, because the app shows only one at a time. */
const closeAlert = () => alert.mock.lastCall?.[3]?.onDismiss?.();

// `closeAlert` has to come first: it finds `onDismiss` in the last recorded call, which
// `clearAllMocks` erases. The replaced return values survive the clearing.
beforeEach(async () => {
  closeAlert();
  versions = undefined;
  context = {};
  await storage.clear();
  jest.clearAllMocks();
});

/**
 * One list of button texts for each alert, so an empty result means that no alert was shown.
 */
const getButtons = () => alert.mock.calls.map(([, , buttons]) => buttons?.map(({ text }) => text));

test.each([
  ['8.3.2', false],
  ['8.3.3', false],
  ['8.3.3.1', false],
  ['8.3.10', true],
  ['9', true],
  ['8.x.4', true],
])('the installed 8.3.3 is older than %s: %s', (other, isOlder) => {
  expect(needUpdate(other)).toBe(isOlder);
  expect(compareUpperVersion(other)).toBe(isOlder);
});

describe('store check', () => {
  const BOTH = ['나중에', '지금 업데이트'];
  const FORCED = ['지금 업데이트'];

  // The columns are the minimum and recommended version, then the buttons after a full check and
  // after a check for forced updates only. With 8.3.0 and 8.4.0, the installed 8.3.3 is still
  // allowed, so the alert can be postponed and the forced check stays silent.
  test.each([
    ['up to date', ['8.0.0', '8.3.3'], [], []],
    ['below the recommended version', ['8.3.0', '8.4.0'], [BOTH], []],
    ['below the minimum', ['8.4.0', '8.4.0'], [FORCED], [FORCED]],
    ['with a minimum above the recommended version', ['8.4.0', '8.3.0'], [], []],
  ])('%s', async (_, published, full, forcedOnly) => {
    versions = published;
    await checkForceAppUpdate();
    expect(getButtons()).toEqual(full);
    // Without this, the first alert would block the second check. The calls are erased only
    // afterwards, because `closeAlert` needs them.
    closeAlert();
    alert.mockClear();
    await checkForceAppUpdate(true);
    expect(getButtons()).toEqual(forcedOnly);
    expect(report).not.toHaveBeenCalled();
  });

  test('the alert has default texts if the server sends none, and leads to the app store', async () => {
    versions = ['8.4.0', '8.4.0'];
    await checkForceAppUpdate();
    const [title, message, buttons, options] = alert.mock.calls[0]!;
    expect(title).toBe('필수 업데이트 안내');
    expect(message).toBe('새로운 기능을 포함해\n 사용성을 개선하였습니다.');
    expect(options).toMatchObject({ cancelable: false });
    const exit = jest.spyOn(device, 'exitApp');
    const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
    // Below the minimum there is only one button, so the first one is the update button.
    buttons![0]!.onPress!();
    expect(exit).toHaveBeenCalled();
    expect(open).toHaveBeenCalledWith('https://play.google.com/store/apps/details?id=kr.kavrin.app');
    context = { title: '안내', content: '새 버전' };
    // No `closeAlert` is needed before this check: the press on the button has to count as closing
    // the first alert.
    await checkForceAppUpdate();
    expect(alert).toHaveBeenLastCalledWith('안내', '새 버전', expect.anything(), expect.anything());
  });

  test('a reply with only one version is reported as an error, and shows no alert', async () => {
    versions = ['8.4.0'];
    await checkForceAppUpdate();
    expect(alert).not.toHaveBeenCalled();
    // Comparing the whole list also proves that the error is reported just once.
    expect(report.mock.calls).toEqual([
      ['Invalid response data from getAppVersionInfo', { fingerprint: ['GET', 'app/version'] }],
    ]);
  });

  test('the request goes to the server of the stored environment, without the common headers', async () => {
    await storage.setItem('currentEnv', 'dev');
    await checkForceAppUpdate();
    // The service keeps the requests of earlier tests too, so only the last one belongs to this
    // check.
    const { environment, headers, query } = service.current.requests.at(-1)!;
    expect(environment).toBe('dev');
    expect(query.get('device_type')).toBe('android');
    expect(Object.keys(headers).filter((name) => name.startsWith('x-'))).toEqual([]);
  });
});

describe('over-the-air updates', () => {
  const release = (more: Partial<RemoteRelease>): RemoteRelease => ({
    label: 'v12',
    isMandatory: false,
    failedInstall: false,
    ...more,
  });

  // The columns are the release on offer, the number of the running release, and the expected
  // install mode. A mandatory "v12" is installed at once over "11", but not over "12". A failed
  // installation is repeated at once even if the numbers match.
  test.each<[string, RemoteRelease | null, string | null, string]>([
    ['nothing new', null, null, 'onNextResume'],
    ['an optional release', release({}), '11', 'onNextResume'],
    ['a mandatory release', release({ isMandatory: true }), '11', 'immediate'],
    ['a mandatory release that runs already', release({ isMandatory: true }), '12', 'onNextResume'],
    ['a release that failed to install', release({ failedInstall: true }), '12', 'immediate'],
  ])('%s', async (_, remote, current, installMode) => {
    if (current) await storage.setItem('current_codepush_version', current);
    jest.spyOn(codePush, 'checkForUpdate').mockResolvedValue(remote);
    await checkOverTheAirUpdate('dev');
    // `sync` runs exactly once in each case, even if the check has found nothing.
    expect(sync.mock.calls.map(([options]) => options)).toEqual([
      expect.objectContaining({ installMode, deploymentKey: expect.stringContaining('android-staging') }),
    ]);
  });

  // The app version differs from the installed 8.3.3, so the results show whether it came from the
  // release or from the device.
  const v7: InstalledRelease = { label: 'v7', appVersion: '8.3.2' };
  const v8: InstalledRelease = { label: 'v8', appVersion: '8.3.2' };

  test.each([
    ['nothing installed', null, null, ['8.3.3', null, null]],
    ['one that runs', v7, v7, ['8.3.2.7', '7', '7']],
    ['one that waits behind it', v7, v8, ['8.3.2.7', '7', '8']],
    ['one that waits alone', null, v8, ['8.3.2.8', '8', '8']],
    ['one without a number', { ...v7, label: 'v' }, null, ['8.3.2', null, null]],
  ])('versions with %s', async (_, running, latest, stored) => {
    jest.spyOn(codePush, 'getRunningRelease').mockResolvedValue(running);
    jest.spyOn(codePush, 'getLatestRelease').mockResolvedValue(latest);
    await recordAppVersions();
    const keys = ['app_version', 'current_codepush_version', 'latest_codepush_version'];
    expect(await Promise.all(keys.map((key) => storage.getItem(key)))).toEqual(stored);
  });

  test('an installed update may restart the app, and a toast is shown', () => {
    jest.useFakeTimers();
    const allow = jest.spyOn(codePush, 'allowRestart');
    const toast = jest.spyOn(Toast, 'show');
    onSyncStatusChange('upToDate');
    expect(allow).not.toHaveBeenCalled();
    onSyncStatusChange('updateInstalled');
    expect(allow).toHaveBeenCalledTimes(1);
    // The toast is due after 1500 milliseconds: one less shows nothing, and the next step
    // completes the delay.
    jest.advanceTimersByTime(1499);
    expect(toast).not.toHaveBeenCalled();
    jest.advanceTimersByTime(1);
    expect(toast).toHaveBeenCalledWith('앱이 최신 버전으로 업데이트 되었습니다.');
    jest.useRealTimers();
  });
});

describe('at start', () => {
  const checkForUpdate = jest.spyOn(codePush, 'checkForUpdate');

  // Runs after the outer `beforeEach`, which empties the storage. The active environment now
  // differs from the stored one, so a later "dev" from `getEnv` proves that the hook has switched.
  beforeEach(async () => {
    await toggleEnv('pro');
    await storage.setItem('currentEnv', 'dev');
    checkForUpdate.mockResolvedValue(null);
    jest.spyOn(codePush, 'getRunningRelease').mockResolvedValue(null);
    jest.spyOn(codePush, 'getLatestRelease').mockResolvedValue(null);
  });

  test('the stored environment is restored, and updates are checked whenever the app is in the foreground again', async () => {
    versions = ['8.4.0', '8.4.0'];
    const listen = jest.spyOn(AppState, 'addEventListener');
    renderHook(useCodePushSync);
    await waitFor(() => expect(alert).toHaveBeenCalledTimes(1));
    closeAlert();
    expect(getEnv()).toBe('dev');
    expect(checkForUpdate).toHaveBeenCalledTimes(1);
    expect(await storage.getItem('app_version')).toBe('8.3.3');

    // Takes the listener that the hook has registered, so that the test can play the changes of
    // the app's state.
    const change = listen.mock.calls[0]![1] as (state: AppStateStatus) => void;
    change('background');
    change('active');
    // Two alerts, not three: going to the background starts no check.
    await waitFor(() => expect(alert).toHaveBeenCalledTimes(2));
    expect(checkForUpdate).toHaveBeenCalledTimes(2);
  });

  test('updates are checked even if the storage cannot be read', async () => {
    // Only the first read fails, which is the one for the stored environment. The hook then
    // continues with the current environment.
    jest.spyOn(storage, 'getItem').mockRejectedValueOnce(new Error('locked'));
    renderHook(useCodePushSync);
    await waitFor(() => expect(checkForUpdate).toHaveBeenCalledTimes(1));
  });

  test('the web build only restores the environment', async () => {
    jest.replaceProperty(platformFlags, 'isWeb', true);
    versions = ['8.4.0', '8.4.0'];
    // Empties the shared list, so that the check below sees only requests of this test.
    service.current.requests.length = 0;
    renderHook(useCodePushSync);
    await waitFor(() => expect(getEnv()).toBe('dev'));
    await checkForceAppUpdate();
    expect(service.current.requests).toEqual([]);
    expect(checkForUpdate).not.toHaveBeenCalled();
    // Resets `isWeb`, but also removes the spies from the top of the file. A test placed after
    // this one has to create its own.
    jest.restoreAllMocks();
  });
});
