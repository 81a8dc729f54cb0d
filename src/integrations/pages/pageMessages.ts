import { isServicePage, parseWebAddress } from '@/core/web/webAddress';
import { errorReporter } from '@/platform/errorReporter';
import type { PageMessageEvent } from '@/platform/hostedPage';

// A hosted page is a web page of the service that a screen of the app shows: in a web view on phones, in a frame in
// browsers. The page posts messages to the app, as JSON. The `target` of a message names what the page wants, such as
// "toast" or "login". Each screen with a hosted page has a table with a handler for each target that it supports.

export type PageData = Record<string, unknown>;

/** A message from a hosted page to the app. Some pages add fields of their own. */
export type PageMessage = {
  target?: string;
  eventTitle?: string;
  eventData?: PageData;
  brazeData?: PageData;
  message?: string;
  title?: string;
  outlinkUrl?: string;
};

/** With this message, `WebScreen` tells its page who is signed in: after each load, and after a login or logout. */
export type WebSessionMessage = { token: string | null; orvikDeviceId: string | null };

type MessageWithTarget = Pick<PageMessage, 'target'>;

/**
 * A screen's handlers for the messages of its page, by the `target` of the message. Each handler gets the message,
 * and an object with which it can change the screen. `Screen` is the type of this object.
 */
export type TargetHandlers<Message extends MessageWithTarget, Screen = void> = Readonly<
  Record<string, (message: Message, screen: Screen) => void>
>;

/** Use this before showing a text from a page. The page may send an object instead of a text, and React would crash. */
export const stringOrEmpty = (value: unknown): string => (typeof value === 'string' ? value : '');

type Options = {
  /** In development builds, also accepts messages of pages that run on localhost. */
  allowsLocalhost?: boolean;
};

/** Any web page, frame or window can post messages to the app. Only the service's own pages may control it. */
const isTrustedSender = (senderUrl: string, { allowsLocalhost }: Options) =>
  isServicePage(senderUrl) ||
  (__DEV__ && allowsLocalhost === true && parseWebAddress(senderUrl)?.hostname === 'localhost');

/** Parses the message of a page. Returns null if the sender is not trusted, or if the text is no JSON object. */
export function parseTrustedMessage<Message extends MessageWithTarget>(
  { text, url, origin = url }: PageMessageEvent,
  options: Options = {},
): Message | null {
  if (!text || !isTrustedSender(origin, options)) return null;
  try {
    const value: unknown = JSON.parse(text);
    const isObject = typeof value === 'object' && value !== null && !Array.isArray(value);
    return isObject ? (value as Message) : null;
  } catch {
    return null; // Pages also post messages that are not for the app, in other formats.
  }
}

/**
 * The targets that the app also handles while another screen covers the page. All others are ignored then: a page
 * that the user doesn't see must not open a screen, for example.
 */
const TARGETS_OF_COVERED_PAGES: ReadonlySet<string> = new Set([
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

/** Finds the handler for a page's message, and calls it with the message and `screen`. */
export function runTargetHandler<Message extends MessageWithTarget, Screen = void>(
  handlers: TargetHandlers<Message, Screen>,
  event: PageMessageEvent,
  screen: Screen,
  options?: Options,
): void {
  const message = parseTrustedMessage<Message>(event, options);
  if (!message?.target) return;
  if (!Object.hasOwn(handlers, message.target)) {
    // Every page sends "navigationStateChange", even to screens that don't need it. So don't log that.
    if (__DEV__ && message.target !== 'navigationStateChange') {
      console.info(`A page has posted "${message.target}", which its screen doesn't know.`);
    }
    return;
  }
  const isIgnored = event.isCovered && !TARGETS_OF_COVERED_PAGES.has(message.target);
  if (isIgnored) return;
  try {
    handlers[message.target]!(message, screen);
  } catch (failure) {
    // A faulty message of a page must not crash the app.
    errorReporter.captureException(failure, { extras: { target: message.target } });
  }
}
