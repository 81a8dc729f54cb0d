import { Phone } from './phone';
import { changeVariables } from './remoteVariables';
import { storedSession } from '../../../scripts/storedSession';
import messages from '../../../service/data/messages.json';
import type { Route } from '../../../service/http';
import { startService } from '../../../service/server';
import { Clock } from '../fakes/clock';
import {
  INSETS,
  SCREEN,
  type Device,
  type LaunchCause,
  type NativeModules,
  type Permissions,
  type System,
} from '../fakes/device';

process.env.TZ = 'Asia/Seoul';

export type LaunchOptions = LaunchCause &
  Partial<Pick<Device, 'screen' | 'insets' | 'remoteConfig' | 'photos' | 'isOnline' | 'update'>> & {
    /** The first launch after the installation. By default the user has already closed the guide, messages and ads. */
    isFirst?: boolean;
    /** E-mail address of the member who is signed in. */
    member?: string;
    /** Entries in the phone's storage, as from an earlier launch. */
    stored?: Record<string, string>;
    /** Changes of the remote variables: `{ myPage: { point: { enabled: true } } }`. */
    variables?: object;
    /** Routes that replace those of the stand-in service. */
    overrides?: Route[];
    /** The permissions that the user refuses or grants. By default all are granted. */
    permissions?: Partial<Permissions>;
    /** Methods and constants that replace those of the fake native modules. */
    modules?: NativeModules;
    /** The time on the phone. By default it is the current time. */
    now?: Date;
    /** Matches the crash reports that the test expects. Any other crash report makes the test fail. */
    expectedReports?: RegExp;
  };

/** The phone's storage after the user has closed everything that appears at the first launch. */
const RETURNING_USER = {
  install_date: '2026-01-01',
  inapp_disabled: JSON.stringify(messages.inAppMessages.map(({ key }) => key)),
  expirationTime: String(Number.MAX_SAFE_INTEGER),
};

/**
 * Starts a stand-in service and a simulated phone, and launches the app on it. `onEnd` receives a function that the caller
 * has to call at the end.
 */
export async function launchPhone(
  system: System,
  options: LaunchOptions,
  onEnd: (close: () => Promise<void>) => void,
): Promise<Phone> {
  const { overrides = [], variables = {}, member } = options;
  const service = await startService({ overrides: [...overrides, ...changeVariables(variables)] });
  onEnd(() => service.close());
  const stored = {
    ...(!options.isFirst && RETURNING_USER),
    ...(member && { 'persist:root': await storedSession(service.port, member) }),
    ...options.stored,
  };
  const faults = new Set<string>();
  const device: Device = {
    system,
    screen: options.screen ?? SCREEN,
    insets: options.insets ?? INSETS[system],
    clock: new Clock((options.now ?? new Date()).getTime()),
    storage: new Map(Object.entries(stored)),
    files: new Map(),
    permissions: { notifications: true, tracking: true, photos: true, ...options.permissions },
    remoteConfig: options.remoteConfig ?? {},
    photos: options.photos ?? [],
    isOnline: options.isOnline ?? true,
    update: options.update,
    calls: [],
    reports: [],
    fail: (fault) => void faults.add(fault),
    report: (text) => {
      device.reports.push(text);
      // Reports about refused requests are expected, because the stand-in service only refuses what a test wants it to.
      const isExpected = text.startsWith('FailedRequest') || options.expectedReports?.test(text);
      if (!isExpected) faults.add(`Crash report: ${text}`);
    },
  };
  const phone = new Phone(device, service, options.modules ?? {}, () => {
    for (const request of service.unknownRequests) faults.add(`The service has no route for ${request}`);
    if (faults.size > 0) throw new Error([...faults].join('\n'));
  });
  await phone.restart(options);
  return phone;
}
