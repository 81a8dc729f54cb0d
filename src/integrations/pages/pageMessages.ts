import { isServicePage, parseWebAddress } from '@/core/web/webAddress';
import { errorReporter } from '@/platform/errorReporter';
import type { PageMessageEvent } from '@/platform/hostedPage';

export type PageData = Record<string, unknown>;

/** What hosted pages post to the app. Each family of pages adds members of its own. */
export type PageMessage = {
  target?: string;
  eventTitle?: string;
  eventData?: PageData;
  brazeData?: PageData;
  message?: string;
  title?: string;
  outlinkUrl?: string;
};

/** What the app posts to a page of the general web screen at every load. */
export type WebSessionMessage = { token: string | null; orvikDeviceId: string | null };

type Envelope = Pick<PageMessage, 'target'>;

/** What a screen does on its pages' messages, by target. */
export type TargetHandlers<Message extends Envelope, Screen = void> = Readonly<
  Record<string, (message: Message, screen: Screen) => void>
>;

/** A member that the app will render. Anything but a text would fail there, out of the target's reach. */
export const stringOrEmpty = (member: unknown): string => (typeof member === 'string' ? member : '');

type Options = {
  /** A development build takes messages of pages that are being developed on this machine, too. */
  allowsLocalhost?: boolean;
};

/** Any page, frame or window can post to the app, so only the service's own pages are heard. */
const isHeard = (sender: string, { allowsLocalhost }: Options) =>
  isServicePage(sender) ||
  (__DEV__ && allowsLocalhost === true && parseWebAddress(sender)?.hostname === 'localhost');

/** The message of a page, or null when the app does not take it. */
export function readPageMessage<Message extends Envelope>(
  { text, url, origin = url }: PageMessageEvent,
  options: Options = {},
): Message | null {
  if (!text || !isHeard(origin, options)) return null;
  try {
    const value: unknown = JSON.parse(text);
    return typeof value === 'object' && value !== null && !Array.isArray(value) ? (value as Message) : null;
  } catch {
    return null; // Pages post to other listeners too, in forms of their own.
  }
}

/** What a page tells of itself, or of what its user has done. That counts also while it lies under another screen. */
const REPORTS: ReadonlySet<string> = new Set([
  'airbridge',
  'airbridge-contents-stock',
  'airbridge-from',
  'braze',
  'cashbackPopup',
  'certificate',
  'consultSuccess',
  'consultingComplete',
  'freeze',
  'header',
  'loading',
  'loadingFinished',
  'navigationStateChange',
  'newWindow',
  'orvik-variable',
  'selectsheet',
  'setTitle',
  'toast',
  'toast_show',
  'toggleBounces',
  'toggleShowHeader',
  'view-event',
  'viewedCarGradeId',
]);

/** Runs what the page asks for. What the table does not list does nothing. Only the page in front leads anywhere. */
export function runTargetHandler<Message extends Envelope, Screen = void>(
  targets: TargetHandlers<Message, Screen>,
  event: PageMessageEvent,
  screen: Screen,
  options?: Options,
): void {
  const message = readPageMessage<Message>(event, options);
  if (!message?.target) return;
  if (!Object.hasOwn(targets, message.target)) {
    // Every page tells of its steps, and not every screen asks.
    if (__DEV__ && message.target !== 'navigationStateChange') {
      console.info(`A page has posted "${message.target}", which its screen doesn't know.`);
    }
    return;
  }
  if (event.isCovered && !REPORTS.has(message.target)) return;
  try {
    targets[message.target]!(message, screen);
  } catch (failure) {
    // A page with a fault of its own must not take the app down.
    errorReporter.captureException(failure, { extras: { target: message.target } });
  }
}
