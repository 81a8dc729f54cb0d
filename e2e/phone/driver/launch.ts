import { Phone } from './phone';
import { changeVariables } from './remoteVariables';
import { createStoredSession } from '../../../scripts/storedSession';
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
    /** Nothing is stored yet. Otherwise the guide, the in-app messages and the home's ad have been closed. */
    isFirst?: boolean;
    /** E-mail address of the member who is signed in. */
    member?: string;
    /** What the app kept from an earlier run. */
    stored?: Record<string, string>;
    /** Remote variables that differ from the service's own: `{ myPage: { point: { enabled: true } } }`. */
    variables?: object;
    /** Answers of the walk's own. */
    overrides?: Route[];
    /** Everything is granted unless it is refused here. */
    permissions?: Partial<Permissions>;
    /** Methods and constants of native modules that replace the fakes' own. */
    modules?: NativeModules;
    /** The time on the phone, and that of the service if they differ. */
    now?: Date;
    /** Crash reports that the walk provokes. Any other fails it. */
    expectedReports?: RegExp;
  };

const RETURNING_USER = {
  install_date: '2026-01-01',
  inapp_disabled: JSON.stringify(messages.inAppMessages.map(({ key }) => key)),
  expirationTime: String(Number.MAX_SAFE_INTEGER),
};

/** A phone on which the app has just been launched. `onEnd` gets what has to be closed afterwards. */
export async function launchOn(
  system: System,
  options: LaunchOptions,
  onEnd: (close: () => Promise<void>) => void,
): Promise<Phone> {
  const { overrides = [], variables = {}, member } = options;
  const service = await startService({ overrides: [...overrides, ...changeVariables(variables)] });
  onEnd(() => service.close());
  const stored = {
    ...(!options.isFirst && RETURNING_USER),
    ...(member && { 'persist:root': await createStoredSession(service.port, member) }),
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
      // The service fails only where a walk has it fail.
      const isProvoked = text.startsWith('FailedRequest') || options.expectedReports?.test(text);
      if (!isProvoked) faults.add(`Crash report: ${text}`);
    },
  };
  const phone = new Phone(device, service, options.modules ?? {}, () => {
    for (const request of service.unknownRequests) faults.add(`The service has no route for ${request}`);
    if (faults.size > 0) throw new Error([...faults].join('\n'));
  });
  await phone.restart(options);
  return phone;
}
