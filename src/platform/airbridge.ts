import { settings } from '@/core/config/settings';

import { afterFirstScreen } from './afterFirstScreen';
import { createSdkQueue } from './sdkQueue';

export type AirbridgeUser = { ID?: string; email?: string; phone?: string };

/** The SDK that finds out which advertisement has led to an install. No method throws, even if the SDK fails. */
export type Airbridge = {
  /** Sends nothing if the event has no name. */
  sendEvent(name: string | undefined, data?: Record<string, unknown>): void;
  /** Reports a sign-up with an event that the SDK has defined. `signIn` and `signOut` also have such events. */
  signUp(user: AirbridgeUser, options: { action?: string; label?: string }): void;
  signIn(user: AirbridgeUser): void;
  signOut(): void;
  /** Returns the id that the SDK has given to this device, or null if there is none. */
  getDeviceId(): Promise<string | null>;
  onDeepLink(listener: (url: string) => void): void;
  onAttribution(listener: (attribution: Record<string, string | undefined>) => void): void;
};

type WebTracker = { events: { send(name: string, data?: object): void } };

/** In browsers the SDK is a separate script, which sets the global variable `airbridge`. */
const trackerQueue = createSdkQueue(
  () =>
    new Promise<WebTracker>((resolve, reject) => {
      const script = document.createElement('script');
      script.src = settings.attributionTracker;
      script.onload = () => {
        const { airbridge: tracker } = globalThis as { airbridge?: WebTracker };
        if (tracker) resolve(tracker);
        else reject(new Error('The script has set up no tracker.'));
      };
      script.onerror = () => reject(new Error(`No tracker at ${script.src}`));
      document.head.append(script);
    }),
);

if (typeof document !== 'undefined') afterFirstScreen(trackerQueue.load);

export const airbridge: Airbridge = {
  sendEvent: (name, data) => {
    if (typeof name !== 'string') return;
    // Most events report a tap. The timeout lets the screen react to the tap first.
    setTimeout(() => trackerQueue.call(({ events }) => events.send(name, data)));
  },
  signUp: (user, options) => airbridge.sendEvent('airbridge.user.signup', { ...options, user }),
  signIn: (user) => airbridge.sendEvent('airbridge.user.signin', { user }),
  signOut: () => airbridge.sendEvent('airbridge.user.signout'),
  getDeviceId: async () => null,
  onDeepLink: () => undefined,
  onAttribution: () => undefined,
};
