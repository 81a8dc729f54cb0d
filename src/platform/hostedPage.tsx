import {
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
  type ReactElement,
  type Ref,
  type RefObject,
} from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { WebViewProps } from 'react-native-webview';

import { isForeignPage, isServicePage, parseWebAddress } from '@/core/web/webAddress';

import { isBroken } from './brokenPage';
import {
  claimScreenEntry,
  clearLostSteps,
  getScreenEntry,
  isNewestEntry,
  notePageEnd,
  notePageSteps,
  stepBackInPage,
} from './browserSteps';
import { addPageStep, parsePageUrlReport, type PageHistory } from './frameHistory';
import { ANSWER_TIMEOUT, useAnswerTimeout } from './useAnswerTimeout';

// This file shows a web page inside the app in browsers, in a frame. `hostedPage.native.tsx` does it on phones.
//
// Browsers hide from the app which address a frame shows, and whether its page can go back. So this file works out
// both. Pages of the service report every step in a message. Other pages, called foreign here, report nothing: for them
// there is only the frame's "load" event. Each step in the frame adds an entry to the browser's own history, so
// `browserSteps.ts` has to count these steps.
//
// A page can also contain a link to the app itself. The browser then loads the app in the frame, where it only reports
// its address and stops (see `public/index.html`). The screen of this address opens outside the frame. After that, the
// frame goes back to its page.

/** What the app knows about the shown page. `url` is empty while the page's address is unknown. */
export type PageState = { url: string; canGoBack: boolean };

/** A message from a page, and the page's state at that time. */
export type PageMessageEvent = PageState & {
  text: string;
  /**
   * The origin of the sender, such as "https://example.com". Missing on phones, where `url` is the sender's address.
   */
  origin?: string;
  /** True if another screen of the app covers the page. */
  isCovered?: boolean;
};

export type HostedPageHandle = {
  /** Goes back one step in the page's own history. */
  goBack(): void;
  /** Sends the text to the page as a message event, but only if the page is still at the origin of `url`. */
  post(text: string, url: string): void;
  /** Runs a script in the page, on phones only. Browsers allow no access to a page of another host. */
  runScript(script: string): void;
  /** In browsers this only sends the message "scrollToTop" to the page, which has to scroll by itself. */
  scrollToTop(): void;
  /**
   * Shows the page again after its link has opened a screen of the app. Does nothing on phones, where the page stays.
   */
  comeBack(): void;
};

/** Settings of the phones' web view. Browsers ignore them. */
type PhoneSettings = Pick<
  WebViewProps,
  | 'allowsBackForwardNavigationGestures'
  | 'allowsFullscreenVideo'
  | 'allowsInlineMediaPlayback'
  | 'applicationNameForUserAgent'
  | 'bounces'
  | 'injectedJavaScript'
  | 'injectedJavaScriptBeforeContentLoaded'
  | 'nestedScrollEnabled'
  | 'sharedCookiesEnabled'
  | 'showsHorizontalScrollIndicator'
  | 'showsVerticalScrollIndicator'
>;

export type HostedPageProps = PhoneSettings & {
  url: string;
  /** The page's name for screen readers. */
  title?: string;
  /** Sent with the first request, on phones only. */
  headers?: Record<string, string>;
  style?: StyleProp<ViewStyle>;
  /** Shown until the first load has ended. */
  renderLoading?: () => ReactElement;
  onMessage?: (event: PageMessageEvent) => void;
  onLoadStart?: (url: string) => void;
  /** Also called when the load has failed. */
  onLoadEnd?: (url: string) => void;
  /** Called when the page could not be loaded, or its host does not answer in time. */
  onError?: () => void;
  onNavigationStateChange?: (state: PageState) => void;
  /** Called for a link that asks for a new window, on phones only. Browsers open the window themselves. */
  onOpenWindow?: (url: string) => void;
  /**
   * Called for a link in the page, in browsers only for links to the app itself. Returns true if the app opens the
   * link. `shouldClosePage` is true if the page would lead to the app again as soon as the user returns to it.
   */
  onLink?: (url: string, shouldClosePage?: boolean) => boolean;
  /** In a browser this is only called for pages that post their `scrollY`. */
  onScroll?: (event: { nativeEvent: { contentOffset: { y: number } } }) => void;
  ref?: Ref<HostedPageHandle>;
};

/** The history entry of the screen that shows the page. The steps inside the page lie above this entry. */
type ScreenEntryRef = RefObject<ReturnType<typeof getScreenEntry> | undefined>;

/** Shows a web page inside the app. A new `url` loads a new page, whose history is empty. */
export function HostedPage(props: HostedPageProps) {
  const screenEntry: ScreenEntryRef = useRef(undefined);
  useLayoutEffect(() => () => notePageEnd(screenEntry.current), []);
  const [restarts, setRestarts] = useState(0);
  /** Loads the page again in a new frame. Its history is empty then. */
  function restartPage(): void {
    screenEntry.current = undefined;
    setRestarts(restarts + 1);
  }
  return (
    <PageFrame
      key={`${restarts} ${props.url}`}
      screenEntry={screenEntry}
      restartPage={restartPage}
      {...props}
    />
  );
}

function PageFrame({
  screenEntry,
  restartPage,
  url,
  title,
  style,
  renderLoading,
  onMessage,
  onLoadStart,
  onLoadEnd,
  onError,
  onNavigationStateChange,
  onLink,
  onScroll,
  ref,
}: HostedPageProps & { screenEntry: ScreenEntryRef; restartPage: () => void }) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [isLoading, setLoading] = useState(true);

  const pageHistory = useRef<PageHistory>({ entries: [], position: -1 });
  /** The length of the browser's history after the last step in the frame. */
  const lastHistoryLength = useRef(0);

  /** The last address that a page has reported, or `url` if the first page reports none. */
  const lastKnownUrl = useRef('');
  /** The last known address of a foreign page. If a page reports no address, this is assumed to be its address. */
  const lastForeignUrl = useRef(isForeignPage(url) ? url : '');
  const unknownUrlTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** True if the page has reported its address since it started. The "load" event resets this for the next page. */
  const hasReportedUrl = useRef(false);

  /**
   * The state of the app's own back button: 'pressed' until the page has gone back, and 'done' after that. A step that
   * follows a touch in the page resets this to undefined.
   */
  const backButton = useRef<'pressed' | 'done'>(undefined);

  /**
   * After a press on a link to the app, the frame contains the app instead of its page. True while the frame goes back
   * to its page.
   */
  const isReturningFromApp = useRef(false);
  /** True if the frame has gone back from the app to its page at least once. */
  const hasReturnedFromApp = useRef(false);
  /** True if the user had just pressed something when the focus moved into the frame. */
  const wasFocusedByPress = useRef(false);

  const brokenCheck = useRef<Promise<boolean>>(undefined);
  const checkIfBroken = () => (brokenCheck.current ??= isBroken(url));

  /**
   * Called if the page's host has not answered in time. Returns true if the host is only slow, and false if it is down.
   */
  async function checkIfOnlySlow(): Promise<boolean> {
    // A new frame has an empty document. Once it shows a page of another host, browsers return null instead.
    const isPageVisible = () => frame.current?.contentDocument === null;
    const isPageBroken = checkIfBroken();
    // If that check takes too long, the host counts as down unless the page has become visible.
    const isPageMissing = waitForPage().then(() => !isPageVisible());
    const isDown = await Promise.race([isPageBroken, isPageMissing]);
    if (isDown) return false;
    // The "load" event of a visible page may be late because of a picture, or never come. So don't wait for it.
    if (isPageVisible()) setLoading(false);
    return true;
  }
  const noteAnswer = useAnswerTimeout({
    url,
    onSilence: () => onError?.(),
    // Half of the time is for the page itself, the other half for `checkIfOnlySlow`.
    timeout: ANSWER_TIMEOUT / 2,
    isAlive: checkIfOnlySlow,
  });

  /** Hides the loading view after some seconds, because a picture can delay the "load" event of the page. */
  const hideLoadingLater = () => void setTimeout(() => setLoading(false), ANSWER_TIMEOUT / 2);

  const getState = (): PageState => ({
    url: lastKnownUrl.current,
    canGoBack: pageHistory.current.position > 0,
  });

  function reportUrl(currentUrl: string): void {
    clearTimeout(unknownUrlTimer.current);
    if (isForeignPage(currentUrl)) lastForeignUrl.current = currentUrl;
    onNavigationStateChange?.({ ...getState(), url: currentUrl });
  }

  /** Called right after a step in the frame. True if a redirect seems to have replaced the page's history entry. */
  function looksLikeRedirect(): boolean {
    const { length } = window.history;
    // Without a redirect, the step has added an entry, so that the browser's history is longer. But the history doesn't
    // grow if it is full, or if the new entry has removed entries ahead.
    const growsWithNewEntry = isNewestEntry() && !MAX_HISTORY_LENGTHS.includes(length);
    return growsWithNewEntry && length === lastHistoryLength.current;
  }

  /** Normally the frame has the focus because the user has touched the page. But a page can also take it by itself. */
  const isFrameFocused = () => document.activeElement === frame.current;

  /**
   * Records that the frame has gone to another page, or back to an earlier one. `entryId` is the id that the page has
   * reported for its history entry. For a page that reports nothing, pass a new object.
   */
  function recordStep(entryId: unknown): void {
    const previousHistory = pageHistory.current;
    const newHistory = addPageStep(previousHistory, entryId, looksLikeRedirect());
    pageHistory.current = newHistory;
    lastHistoryLength.current = window.history.length;

    screenEntry.current ??= claimScreenEntry();
    const isFirstPage = previousHistory.position < 0;
    if (!isFirstPage) notePageSteps(screenEntry.current, newHistory.position - previousHistory.position);

    const isNewEntry = !previousHistory.entries.includes(entryId);
    preventBackLoop(entryId, isNewEntry);
  }

  /**
   * The app's back button may lead to a page that redirects the user forward again, at every press. After such a
   * redirect, this clears the page's history. The next press then closes the screen.
   */
  function preventBackLoop(entryId: unknown, isNewEntry: boolean): void {
    const isStepOfUser = isFrameFocused();
    if (isStepOfUser) {
      backButton.current = undefined;
      return;
    }
    const isRedirectAfterBack = backButton.current === 'done' && isNewEntry;
    if (isRedirectAfterBack) pageHistory.current = { entries: [entryId], position: 0 };
    else if (backButton.current) backButton.current = 'done'; // This was the step back itself.
  }

  function recordStepToUrl(newUrl: string, entryId: unknown): void {
    lastKnownUrl.current = newUrl;
    recordStep(entryId);
    reportUrl(newUrl);
  }

  /** Called when a page of the service is being unloaded. `entryId` is the id of this page's history entry. */
  function handlePageHide(entryId: unknown): void {
    const { entries, position } = pageHistory.current;
    const hasNextPageReported = entryId !== entries[position];
    if (hasNextPageReported) return;
    hasReportedUrl.current = false;
    // The next page may be a foreign one, which never reports its address. So the screen must not show the old address
    // for long.
    if (lastForeignUrl.current) reportUrl(lastForeignUrl.current);
    else unknownUrlTimer.current = setTimeout(() => reportUrl(''), UNKNOWN_URL_DELAY);
  }

  /** True if the page has led to an address of the app, so that the browser has loaded the app in the frame. */
  const isAppInFrame = () => frame.current?.contentDocument?.location.origin === window.origin;

  /**
   * Called when the page has led to an address of the app, so that the browser has loaded the app in the frame. Opens
   * the screen of this address outside the frame.
   */
  function handleAppLoadedInFrame(appUrl: string): void {
    // The browser's forward button leads to an entry ahead, and doesn't change the length of the history.
    const { entries, position } = pageHistory.current;
    const hasEntriesAhead = position < entries.length - 1;
    const isForwardPressed = hasEntriesAhead && window.history.length === lastHistoryLength.current;
    recordStep({});

    // A page can also take the focus by itself. After a first return to the page, the focus alone proves no press.
    const isFocusedByUser = !hasReturnedFromApp.current || wasFocusedByPress.current || isUserActive();
    const isLinkPressed = isFrameFocused() && isFocusedByUser;
    const hasPreviousPage = pageHistory.current.position > 0;
    // A page that has led to the app without a press would do so again after each return.
    const canReturn = hasPreviousPage && (isLinkPressed || isForwardPressed);
    const shouldClosePage = !canReturn;
    const isOpened = onLink?.(appUrl, shouldClosePage);
    // There is neither a screen to open nor a page to return to.
    if (!isOpened && !canReturn) onError?.();
  }

  /**
   * True if the browser's history no longer contains the steps of the page. They may be removed while the page is in a
   * background tab.
   */
  function checkIfStepsAreLost(): boolean {
    const entry = screenEntry.current;
    if (!entry) return false;
    if (clearLostSteps(entry)) return true;
    // If the newest entries of the history belong to another screen, a step back doesn't lead to the page.
    return isAppInFrame() && entry !== getScreenEntry();
  }

  /**
   * Called when the user returns to the page from a screen that its link has opened. Returns true if the frame has
   * to go back one step, because it contains the app instead of the page.
   */
  function prepareReturnFromApp(): boolean {
    if (checkIfStepsAreLost()) {
      restartPage();
      return false;
    }
    if (!isAppInFrame()) return false;
    recordStepBackFromApp();
    return true;
  }

  /** Called right before the frame goes back from the app to its page. */
  function recordStepBackFromApp(): void {
    window.focus(); // Takes the focus out of the frame, so that the next press can be noticed.
    isReturningFromApp.current = true;
    hasReturnedFromApp.current = true;
    wasFocusedByPress.current = false;
    setLoading(true);
    hideLoadingLater();
    lastHistoryLength.current = window.history.length;
    const { entries, position } = pageHistory.current;
    pageHistory.current = { entries, position: position - 1 };
    notePageSteps(screenEntry.current!, -1);
  }

  const handleMessage = useEffectEvent(({ source, origin, data }: MessageEvent) => {
    if (!frame.current || typeof data !== 'string') return;
    const report = parsePageUrlReport(data);
    // A message from a page that is being unloaded has no `source` to check. But no other page knows the id of its
    // entry.
    if (report?.target === 'pagehide') return handlePageHide(report.historyEntry);
    if (source !== frame.current.contentWindow) return;
    noteAnswer();

    const scrollY = SCROLL_MESSAGE.exec(data)?.[1];
    if (scrollY) return onScroll?.({ nativeEvent: { contentOffset: { y: Number(scrollY) } } });
    if (data === READABLE_MESSAGE) return setLoading(false);
    const appLink = APP_LINK_MESSAGE.exec(data)?.[1];
    if (appLink) {
      if (origin === window.origin) handleAppLoadedInFrame(JSON.parse(appLink));
      // A page of the service only reports that the user has pressed a link to the app. The frame still shows the page.
      else if (isServicePage(origin)) onLink?.(JSON.parse(appLink));
      return;
    }

    // Ignore an address with another origin than the sender's. A page must not pretend to be another one.
    if (report && parseWebAddress(report.href)?.origin === origin) {
      recordStepToUrl(report.href, report.historyEntry);
      const hasJustStarted = !report.target;
      if (hasJustStarted) {
        hasReportedUrl.current = true;
        hideLoadingLater();
        onLoadStart?.(report.href);
      }
    }
    onMessage?.({ ...getState(), text: data, origin });
  });

  // A layout effect, so that the listener is there before the page can post its first message.
  useLayoutEffect(() => {
    const listener = (event: MessageEvent) => handleMessage(event);
    // The app's window loses the focus when the user presses something in the frame. This is noted at once, because a
    // link to the app may take so long to load that `isUserActive` no longer knows of the press.
    const handleBlur = () => {
      wasFocusedByPress.current = isUserActive();
    };
    window.addEventListener('message', listener);
    window.addEventListener('blur', handleBlur);
    return () => {
      window.removeEventListener('message', listener);
      window.removeEventListener('blur', handleBlur);
    };
  }, []);

  /** Called for the frame's "load" event. */
  async function handleLoad(): Promise<void> {
    noteAnswer();
    if (isAppInFrame()) return;
    const isReturn = isReturningFromApp.current;
    const isUrlUnknown = !hasReportedUrl.current;
    const isFirstPage = pageHistory.current.position < 0;
    hasReportedUrl.current = false;
    isReturningFromApp.current = false;
    // A page of the service has already reported its address, and its step is recorded. For a foreign page, this event
    // is the only sign of a step. A return from the app is recorded already, too.
    if (isUrlUnknown && isFirstPage) recordStepToUrl(url, {});
    else if (isUrlUnknown && !isReturn) {
      recordStep({});
      reportUrl(lastForeignUrl.current);
    }
    setLoading(false);
    // If the new page is a foreign one, `lastKnownUrl` is still the address of an earlier page. That is safe: if
    // the app answers with a message for the earlier page, browsers don't deliver it to a page of another
    // origin.
    onLoadEnd?.(lastKnownUrl.current);

    // Some browsers fire "load" for a failed load, too.
    const mayHaveFailed = isUrlUnknown && isFirstPage;
    if (!onError || !mayHaveFailed) return;
    const isPageBroken = await checkIfBroken();
    const isMounted = frame.current !== null;
    if (isPageBroken && isMounted) onError();
  }

  useImperativeHandle(ref, () => ({
    goBack: () => {
      backButton.current = 'pressed';
      window.focus(); // Takes the focus out of the frame, so that the next press can be noticed.
      // The steps in the frame are the newest entries of the browser's history.
      window.history.back();
    },
    post: (text, address) => {
      const origin = parseWebAddress(address)?.origin;
      if (origin) frame.current?.contentWindow?.postMessage(text, origin);
    },
    runScript: () => undefined,
    scrollToTop: () => frame.current?.contentWindow?.postMessage('{"target":"scrollToTop"}', '*'),
    comeBack: () => stepBackInPage(prepareReturnFromApp),
  }));

  return (
    <View style={[styles.page, style]}>
      <iframe
        ref={frame}
        src={url}
        title={title}
        style={FRAME}
        // Allows all that a page needs, but not to replace the whole app with another page.
        sandbox="allow-scripts allow-same-origin allow-forms allow-modals allow-popups allow-popups-to-escape-sandbox allow-downloads"
        // Browsers grant these permissions only to pages with the origin of `src`, and not to other pages in the frame.
        allow={isForeignPage(url) ? undefined : 'clipboard-write; fullscreen'}
        onLoad={() => void handleLoad()}
      />
      {isLoading && renderLoading && <View style={styles.cover}>{renderLoading()}</View>}
    </View>
  );
}

/** True if the user has pressed something in the last seconds, in the app or in a frame. */
const isUserActive = () => navigator.userActivation?.isActive ?? true;

const waitForPage = () => new Promise<void>((resolve) => setTimeout(resolve, ANSWER_TIMEOUT / 2));

/**
 * How many milliseconds the next page may take to report its address. Until then, the header still names the previous
 * page. If the next page belongs to another website, that would deceive the user.
 */
const UNKNOWN_URL_DELAY = 500;

/** The length at which the browser's history stops growing: 50 in Chromium, 100 in WebKit. */
const MAX_HISTORY_LENGTHS = [50, 100];

/** Sent by a page of the service when its text can be read. Its pictures may still be loading. */
const READABLE_MESSAGE = '{"isReadable":true}';

const APP_LINK_MESSAGE = /^\{"appLink":("[^"]+")\}$/;

const SCROLL_MESSAGE = /^\{"scrollY":(-?[\d.]+)\}$/;

const FRAME = { border: 0, width: '100%', height: '100%' } as const;

const styles = StyleSheet.create({
  page: { flex: 1 },
  cover: StyleSheet.absoluteFill,
});
