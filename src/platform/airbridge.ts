import { settings } from '@/core/config/settings';

import { afterFirstScreen } from './afterFirstScreen';
import { queueFor } from './queuedSdk';

export type AirbridgeUser = { ID?: string; email?: string; phone?: string };

/** Install attribution. No operation throws: a missing key or a failing SDK sends nothing. */
export type Airbridge = {
  /** An event whose name is no text is not sent. */
  sendEvent(name: string | undefined, data?: Record<string, unknown>): void;
  /** The SDK's own three events. They also tell it who uses the device from now on. */
  signUp(user: AirbridgeUser, options: { action?: string; label?: string }): void;
  signIn(user: AirbridgeUser): void;
  signOut(): void;
  /** The SDK's id of this device, or null when it has none. */
  getDeviceId(): Promise<string | null>;
  onDeepLink(listener: (url: string) => void): void;
  onAttribution(listener: (attribution: Record<string, string | undefined>) => void): void;
};

type WebTracker = { events: { send(name: string, data?: object): void } };

/** The web tracker is a script of its own, which announces itself to the whole page. */
const tracker = queueFor(
  () =>
    new Promise<WebTracker>((resolve, reject) => {
      const script = document.createElement('script');
      script.src = settings.attributionTracker;
      script.onload = () => {
        const { airbridge: announced } = globalThis as { airbridge?: WebTracker };
        if (announced) resolve(announced);
        else reject(new Error('The script has set up no tracker.'));
      };
      script.onerror = () => reject(new Error(`No tracker at ${script.src}`));
      document.head.append(script);
    }),
);

if (typeof document !== 'undefined') afterFirstScreen(tracker.load);

export const airbridge: Airbridge = {
  sendEvent: (name, data) => {
    // Most events tell of a tap, whose effect on the screen comes first.
    if (typeof name === 'string') setTimeout(() => tracker.call(({ events }) => events.send(name, data)));
  },
  signUp: (user, options) => airbridge.sendEvent('airbridge.user.signup', { ...options, user }),
  signIn: (user) => airbridge.sendEvent('airbridge.user.signin', { user }),
  signOut: () => airbridge.sendEvent('airbridge.user.signout'),
  getDeviceId: async () => null,
  onDeepLink: () => undefined,
  onAttribution: () => undefined,
};
