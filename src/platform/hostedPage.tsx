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

/** The address of the shown page, and whether the page can go back. `url` is empty while the address is unknown. */
export type PageState = { url: string; canGoBack: boolean };

/** A message from a page, and the page's state at that time. */
export type PageMessageEvent = PageState & {
  text: string;
  /** The origin of the sender, such as "https://example.com". Missing on phones, where `url` is its address. */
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
   * Call this when the user returns from a screen of the app that a link in the page has opened. In browsers, such a
   * link replaces the page in its frame, and this restores the page.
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
  /** Called if the page can't be loaded, or if its host doesn't answer in time. */
  onError?: () => void;
  onNavigationStateChange?: (state: PageState) => void;
  /** Called for a link that asks for a new window, on phones only. Browsers open the window themselves. */
  onOpenWindow?: (url: string) => void;
  /**
   * Called for a link in the page, in browsers only for links to the app itself. Returns true if the app opens the
   * link. `shouldClosePage` is true for a page that opens the link by itself: it would do so again after each return.
   */
  onLink?: (url: string, shouldClosePage?: boolean) => boolean;
  /** In a browser this is only called for pages that post their `scrollY`. */
  onScroll?: (event: { nativeEvent: { contentOffset: { y: number } } }) => void;
  ref?: Ref<HostedPageHandle>;
};

/** The entry of the screen with the hosted page, in the browser's history. Undefined until the page has loaded. */
type ScreenEntryRef = RefObject<ReturnType<typeof getScreenEntry> | undefined>;

/** Shows a web page inside the app. A new `url` loads a new page, whose history is empty. */
export function HostedPage(props: HostedPageProps) {
  const screenEntry: ScreenEntryRef = useRef(undefined);
  useLayoutEffect(() => () => notePageEnd(screenEntry.current), []);
  const [restarts, setRestarts] = useState(0);
  /** Loads the page again in a new frame, with an empty history. */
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
  /** The length of the browser's history after the frame last went to another page. */
  const lastHistoryLength = useRef(0);

  /** The last address that a page has reported, or `url` if the first page reports none. */
  const lastKnownUrl = useRef('');
  /** The last known address on another website. Its pages report nothing, so this is assumed to be their address. */
  const lastForeignUrl = useRef(isForeignPage(url) ? url : '');
  const unknownUrlTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** True if the shown page has reported its address. The "load" event resets this for the next page. */
  const hasReportedUrl = useRef(false);

  /**
   * What the app's own back button has done in the page:
   * - 'pressed': the user has pressed it, and the page has not gone back yet.
   * - 'done': the page has gone back.
   * - undefined: nothing yet, or the user has followed a link since then.
   */
  const backButton = useRef<'pressed' | 'done'>(undefined);

  /** A link to the app replaces the page in the frame by the app. True while the frame goes back to the page. */
  const isReturningFromApp = useRef(false);
  /** True if the frame has gone back from the app to the page at least once. */
  const hasReturnedFromApp = useRef(false);
  /** True if the focus moved into the frame because of a press. A page can also take the focus by itself. */
  const wasFocusedByPress = useRef(false);

  const brokenCheck = useRef<Promise<boolean>>(undefined);
  const checkIfBroken = () => (brokenCheck.current ??= isBroken(url));

  /**
   * Called if the page's host has not answered in time. Returns true if the host is only slow, and false if it is down.
   */
  async function checkIfOnlySlow(): Promise<boolean> {
    // Browsers hide the document of a page from another host: it is null. Before that, the frame has an empty document.
    const isPageVisible = () => frame.current?.contentDocument === null;
    // The first check to end decides: either a request to the host, or whether the page is visible after some seconds.
    const isPageBroken = checkIfBroken();
    const isPageMissing = waitForPage().then(() => !isPageVisible());
    const isDown = await Promise.race([isPageBroken, isPageMissing]);
    if (isDown) return false;
    // Don't wait for the "load" event of a visible page: a slow picture can delay it.
    if (isPageVisible()) setLoading(false);
    return true;
  }
  const cancelAnswerTimeout = useAnswerTimeout({
    url,
    onSilence: () => onError?.(),
    // Half of the time is for the page itself, the other half for `checkIfOnlySlow`.
    timeout: ANSWER_TIMEOUT / 2,
    isAlive: checkIfOnlySlow,
  });

  /** Hides the loading view after some seconds, even without the page's "load" event. A slow picture can delay it. */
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

  /**
   * Called when the frame has gone to another page. True if this seems to be a redirect. A link adds an entry to the
   * browser's history, but a redirect only replaces one, so the history keeps its length.
   */
  function looksLikeRedirect(): boolean {
    const { length } = window.history;
    const isHistoryFull = MAX_HISTORY_LENGTHS.includes(length);
    // A full history doesn't grow after a link either. The same can happen if the user has gone back in the app before:
    // the link then removes the later entries. In both cases, the length doesn't show whether this is a redirect.
    if (isHistoryFull || !isNewestEntry()) return false;
    return length === lastHistoryLength.current;
  }

  /** Usually true after the user has touched the page. But a page can also take the focus by itself. */
  const isFrameFocused = () => document.activeElement === frame.current;

  /**
   * Call this when the frame has gone to another page, or back to an earlier one. `entryId` identifies the page in the
   * history. Pages of the service report it. For other pages, pass a new object.
   */
  function recordNavigation(entryId: unknown): void {
    const previousHistory = pageHistory.current;
    const newHistory = addPageStep(previousHistory, entryId, looksLikeRedirect());
    pageHistory.current = newHistory;
    lastHistoryLength.current = window.history.length;

    // A link in the page also adds an entry to the browser's history. `browserSteps.ts` counts these entries.
    screenEntry.current ??= claimScreenEntry();
    const isFirstPage = previousHistory.position < 0;
    const stepCount = newHistory.position - previousHistory.position; // Negative after going back.
    if (!isFirstPage) notePageSteps(screenEntry.current, stepCount);

    const isNewPage = !previousHistory.entries.includes(entryId);
    preventBackLoop(entryId, isNewPage);
  }

  /**
   * The app's back button may lead to a page that at once redirects the user forward again. The user could then never
   * leave. So after such a redirect, this clears the page's history, and the next press of back closes the screen.
   */
  function preventBackLoop(entryId: unknown, isNewPage: boolean): void {
    const hasUserFollowedLink = isFrameFocused();
    if (hasUserFollowedLink) {
      backButton.current = undefined;
      return;
    }
    const isRedirectAfterBack = backButton.current === 'done' && isNewPage;
    if (isRedirectAfterBack) pageHistory.current = { entries: [entryId], position: 0 };
    else if (backButton.current === 'pressed') backButton.current = 'done'; // The page has just gone back.
  }

  function recordNavigationTo(newUrl: string, entryId: unknown): void {
    lastKnownUrl.current = newUrl;
    recordNavigation(entryId);
    reportUrl(newUrl);
  }

  /** Called when a page of the service is about to close, because another page follows. `entryId` identifies it. */
  function handlePageHide(entryId: unknown): void {
    const { entries, position } = pageHistory.current;
    const hasNextPageReported = entryId !== entries[position];
    if (hasNextPageReported) return;
    hasReportedUrl.current = false;
    // Clear the old address soon: if the next page belongs to another website, it never reports its own.
    if (lastForeignUrl.current) reportUrl(lastForeignUrl.current);
    else unknownUrlTimer.current = setTimeout(() => reportUrl(''), UNKNOWN_URL_DELAY);
  }

  /** True if a link to the app has replaced the page in the frame by the app. */
  const isAppInFrame = () => frame.current?.contentDocument?.location.origin === window.origin;

  /** Called when a link has loaded the app in the frame, in place of the page. Opens the linked screen outside it. */
  function handleAppLoadedInFrame(appUrl: string): void {
    // The browser's forward button leads to a known page, and doesn't change the length of the history.
    const { entries, position } = pageHistory.current;
    const canGoForward = position < entries.length - 1;
    const isForwardPressed = canGoForward && window.history.length === lastHistoryLength.current;
    recordNavigation({});

    // At the first link, the focus in the frame is enough to assume a press. After that, be stricter: a page can also
    // take the focus by itself, and lead to the app again and again.
    const isFocusedByUser = !hasReturnedFromApp.current || wasFocusedByPress.current || isUserActive();
    const isLinkPressed = isFrameFocused() && isFocusedByUser;
    const hasPreviousPage = pageHistory.current.position > 0;
    // Without a press, the page has opened the link by itself. It would do so again after each return.
    const canReturn = hasPreviousPage && (isLinkPressed || isForwardPressed);
    const shouldClosePage = !canReturn;
    const isOpened = onLink?.(appUrl, shouldClosePage);
    const hasNothingToShow = !isOpened && !canReturn;
    if (hasNothingToShow) onError?.();
  }

  /**
   * True if the browser's history no longer contains the pages that the frame has shown. `browserSteps.ts` may remove
   * them while the frame is in a background tab of the app.
   */
  function checkIfStepsAreLost(): boolean {
    const entry = screenEntry.current;
    if (!entry) return false;
    if (clearLostSteps(entry)) return true;
    // The frame contains the app, but the newest history entries belong to another screen. So back wouldn't help.
    return isAppInFrame() && entry !== getScreenEntry();
  }

  /**
   * Called when the user returns from a screen that a link in the page has opened. Returns true if the frame still
   * contains the app instead of the page, and has to go back one step.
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
    // The message of a closing page has no `source` to check. But no other page knows the id in this message.
    if (report?.target === 'pagehide') return handlePageHide(report.historyEntry);
    if (source !== frame.current.contentWindow) return;
    cancelAnswerTimeout();

    const scrollY = SCROLL_MESSAGE.exec(data)?.[1];
    if (scrollY) return onScroll?.({ nativeEvent: { contentOffset: { y: Number(scrollY) } } });
    if (data === READABLE_MESSAGE) return setLoading(false);
    const appLink = APP_LINK_MESSAGE.exec(data)?.[1];
    if (appLink) {
      if (origin === window.origin) handleAppLoadedInFrame(JSON.parse(appLink));
      // Pages of the service report a press on a link to the app, instead of following the link. So the page stays.
      else if (isServicePage(origin)) onLink?.(JSON.parse(appLink));
      return;
    }

    // Ignore an address that has another origin than the page itself. A page must not pretend to be another one.
    if (report && parseWebAddress(report.href)?.origin === origin) {
      recordNavigationTo(report.href, report.historyEntry);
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
    // The app's window loses the focus when the user presses something in the frame. Note the press at once:
    // when a slow link has loaded, `isUserActive` is false again.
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

  /** Reports an error if the page could not be loaded. */
  async function reportIfBroken(): Promise<void> {
    if (!onError) return;
    const isPageBroken = await checkIfBroken();
    const isMounted = frame.current !== null;
    if (isPageBroken && isMounted) onError();
  }

  /** Called for the frame's "load" event. */
  async function handleLoad(): Promise<void> {
    cancelAnswerTimeout();
    if (isAppInFrame()) return;
    const isReturn = isReturningFromApp.current;
    const isUrlUnknown = !hasReportedUrl.current;
    const isFirstPage = pageHistory.current.position < 0;
    hasReportedUrl.current = false;
    isReturningFromApp.current = false;
    // Pages of the service have already reported their address. For other pages, this event is the only sign that the
    // frame has gone to another page.
    if (isUrlUnknown && isFirstPage) recordNavigationTo(url, {});
    else if (isUrlUnknown && !isReturn) {
      // `recordStepBackFromApp` has already recorded a return from the app. So this is another page.
      recordNavigation({});
      reportUrl(lastForeignUrl.current);
    }
    setLoading(false);
    // This may still be the address of an earlier page. That is safe: if the app answers with a message for that page,
    // the browser doesn't deliver it to a page of another website.
    onLoadEnd?.(lastKnownUrl.current);

    // Some browsers also fire the "load" event if the page could not be loaded.
    const mayHaveFailed = isUrlUnknown && isFirstPage;
    if (mayHaveFailed) await reportIfBroken();
  }

  useImperativeHandle(ref, () => ({
    goBack: () => {
      backButton.current = 'pressed';
      window.focus(); // Takes the focus out of the frame, so that the next press can be noticed.
      // The browser goes back inside the frame, because its pages are the newest entries of the browser's history.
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
 * Milliseconds that the next page has to report its address. Until then, the header still names the previous page. A
 * page of another website could use this to deceive the user, so the time is short.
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
