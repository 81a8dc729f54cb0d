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
  getEntry,
  hasLostSteps,
  isNewestEntry,
  notePageEnd,
  notePageSteps,
  stepBackInPage,
  takeEntry,
} from './browserSteps';
import { readPlaceReport, visit, type Visits } from './frameHistory';
import { ANSWER_TIMEOUT, useAnswerTimeout } from './useAnswerTimeout';

/** Where a hosted page is. The address is empty while it is not known. */
export type PageState = { url: string; canGoBack: boolean };

/** What a page has posted, and where it stood then. Phones give the sender's own address, and no origin. */
export type PageMessageEvent = PageState & {
  text: string;
  origin?: string;
  /** Something of the app lies above the page. */
  isCovered?: boolean;
};

export type HostedPageHandle = {
  /** One step back in the page's own history. */
  goBack(): void;
  /** Delivers the text as a message event, provided that the page is still at the origin of `url`. */
  post(text: string, url: string): void;
  /** Runs a script in the page. A browser lets nobody into a page of another host: nothing runs there. */
  runScript(script: string): void;
  /** In a browser the page is asked to, by a message with the target "scrollToTop". */
  scrollToTop(): void;
  /** Brings the page back after its link has led to a screen of the app. On phones it stays. */
  comeBack(): void;
};

/** Settings of the phones' web view. A browser has no say in them. */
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
  /** Names the page for screen readers. */
  title?: string;
  /** Sent with the first request, on phones only. */
  headers?: Record<string, string>;
  style?: StyleProp<ViewStyle>;
  /** Shown until the first load has ended. */
  renderLoading?: () => ReactElement;
  onMessage?: (event: PageMessageEvent) => void;
  onLoadStart?: (url: string) => void;
  /** Also runs when the load has failed. */
  onLoadEnd?: (url: string) => void;
  /** When the page could not be loaded, or its host does not answer in time. */
  onError?: () => void;
  onNavigationStateChange?: (state: PageState) => void;
  /** A link asks for a window of its own. A browser opens one itself. */
  onOpenWindow?: (url: string) => void;
  /**
   * A link was pressed. True when somebody else has followed it. In a browser only links to the app are told. A page that
   * has led there by itself `isNotFound`: it would do so again.
   */
  onLink?: (url: string, isGone?: boolean) => boolean;
  /** In a browser only for a page that posts its `scrollY`. */
  onScroll?: (event: { nativeEvent: { contentOffset: { y: number } } }) => void;
  ref?: Ref<HostedPageHandle>;
};

/** The app's entry in the browser's history above which the pages of one screen make theirs. */
type AppEntry = RefObject<ReturnType<typeof getEntry> | undefined>;

/** A web page of the service inside the app. Another address is another page with a history of its own. */
export function HostedPage(props: HostedPageProps) {
  const appEntry: AppEntry = useRef(undefined);
  useLayoutEffect(() => () => notePageEnd(appEntry.current), []);
  const [round, setRound] = useState(0);
  function beginAnew(): void {
    appEntry.current = undefined;
    setRound(round + 1);
  }
  return <PageFrame key={`${round} ${props.url}`} appEntry={appEntry} beginAnew={beginAnew} {...props} />;
}

function PageFrame({
  appEntry,
  beginAnew,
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
}: HostedPageProps & { appEntry: AppEntry; beginAnew: () => void }) {
  const frame = useRef<HTMLIFrameElement>(null);
  const visits = useRef<Visits>({ entries: [], position: -1 });
  const place = useRef('');
  // Whoever does not say where he is may be the last one of others that was here.
  const stranger = useRef(isForeignPage(url) ? url : '');
  const historyLength = useRef(0);
  const unnamed = useRef<ReturnType<typeof setTimeout>>(undefined);
  const hasReported = useRef(false);
  const isComingBack = useRef(false);
  const arrow = useRef<'pressed' | 'followed'>(undefined);
  const hasComeBack = useRef(false);
  const wasPressed = useRef(false);
  const [isLoading, setLoading] = useState(true);
  const failure = useRef<Promise<boolean>>(undefined);
  const isFailed = () => (failure.current ??= isBroken(url));
  // Nothing tells of a frame's load that is under way, so a second request asks after the host.
  const noteAnswer = useAnswerTimeout({
    url,
    onSilence: () => onError?.(),
    timeout: ANSWER_TIMEOUT / 2,
    isAlive: async () => {
      // Once a page of another host has come, nobody can look into the frame.
      const hasCome = () => frame.current?.contentDocument === null;
      const isGone = await Promise.race([isFailed(), untilSilent().then(() => !hasCome())]);
      // Its pictures may still be loading, and the rest of a page that has broken off never comes.
      if (!isGone && hasCome()) setLoading(false);
      return !isGone;
    },
  });

  /** What a page has to show may be there long before its last picture. */
  const uncoverLater = () => void setTimeout(() => setLoading(false), ANSWER_TIMEOUT / 2);

  const getState = (): PageState => ({ url: place.current, canGoBack: visits.current.position > 0 });

  function show(address: string) {
    clearTimeout(unnamed.current);
    if (isForeignPage(address)) stranger.current = address;
    onNavigationStateChange?.({ ...getState(), url: address });
  }

  /** A page that sends its visitor on is no step. A full history doesn't tell. */
  function isReplaced(): boolean {
    const { length } = window.history;
    return isNewestEntry() && length === historyLength.current && !FULL_HISTORY.includes(length);
  }

  const isTouched = () => document.activeElement === frame.current;

  function enter(entry: unknown) {
    const before = visits.current.position;
    const isKnown = visits.current.entries.includes(entry);
    visits.current = visit(visits.current, entry, isReplaced());
    historyLength.current = window.history.length;
    appEntry.current ??= takeEntry();
    if (before >= 0) notePageSteps(appEntry.current, visits.current.position - before);
    if (isTouched()) arrow.current = undefined;
    // The page to which the arrow has led sends its visitor on: the next press leaves.
    else if (arrow.current === 'followed' && !isKnown) visits.current = { entries: [entry], position: 0 };
    else if (arrow.current) arrow.current = 'followed';
  }

  function moveTo(address: string, entry: unknown) {
    place.current = address;
    enter(entry);
    show(address);
  }

  /**
   * From here on nobody knows who is there, unless the next page has reported already. One of the service's does so at
   * once; any other may never end loading.
   */
  function noteLeaving(entry: unknown) {
    if (entry !== visits.current.entries[visits.current.position]) return;
    hasReported.current = false;
    if (stranger.current) show(stranger.current);
    else unnamed.current = setTimeout(() => show(''), UNNAMED_AFTER);
  }

  /** The app itself is in the frame, where it starts nothing: see `public/index.html`. */
  const isOut = () => frame.current?.contentDocument?.location.origin === window.origin;

  function followOut(address: string) {
    const { entries, position } = visits.current;
    const isForward = position < entries.length - 1 && window.history.length === historyLength.current;
    enter({});
    // A page that nobody has touched has led on by itself. It may take the focus by itself, too, and do so for ever.
    const isPressed = isTouched() && (!hasComeBack.current || wasPressed.current || isActive());
    const isGone = visits.current.position < 1 || !(isPressed || isForward);
    if (!onLink?.(address, isGone) && isGone) onError?.();
  }

  function comeBack(): boolean {
    const entry = appEntry.current;
    // In a tab the page outlasts its entry. Without that, one step back would leave the tab.
    const isLost = entry !== undefined && (hasLostSteps(entry) || (isOut() && entry !== getEntry()));
    if (isLost) beginAnew();
    if (isLost || !isOut()) return false;
    window.focus();
    isComingBack.current = hasComeBack.current = true;
    wasPressed.current = false;
    setLoading(true);
    uncoverLater();
    historyLength.current = window.history.length;
    const { entries, position } = visits.current;
    visits.current = { entries, position: position - 1 };
    notePageSteps(appEntry.current!, -1);
    return true;
  }

  const receive = useEffectEvent(({ source, origin, data }: MessageEvent) => {
    if (!frame.current || typeof data !== 'string') return;
    const report = readPlaceReport(data);
    // Browsers name no source for a page that goes. Nobody else knows the id of its entry.
    if (report?.target === 'pagehide') return noteLeaving(report.historyEntry);
    if (source !== frame.current.contentWindow) return;
    noteAnswer();
    const scroll = SCROLL_REPORT.exec(data);
    if (scroll) return onScroll?.({ nativeEvent: { contentOffset: { y: Number(scroll[1]) } } });
    if (data === READABLE_REPORT) return setLoading(false);
    const link = APP_LINK_REPORT.exec(data);
    if (link && origin === window.origin) return followOut(JSON.parse(link[1]!));
    if (link) return void (isServicePage(origin) && onLink?.(JSON.parse(link[1]!)));
    // A page speaks for its own origin only.
    if (report && parseWebAddress(report.href)?.origin === origin) {
      moveTo(report.href, report.historyEntry);
      if (!report.target) {
        hasReported.current = true;
        uncoverLater();
        onLoadStart?.(report.href);
      }
    }
    onMessage?.({ ...getState(), text: data, origin });
  });

  // A layout effect, so that the listener is there before the page can post its first message.
  useLayoutEffect(() => {
    const listener = (event: MessageEvent) => receive(event);
    // The focus goes into the page with the press, and the app's document may be long in coming.
    const noteFocus = () => {
      wasPressed.current = isActive();
    };
    window.addEventListener('message', listener);
    window.addEventListener('blur', noteFocus);
    return () => {
      window.removeEventListener('message', listener);
      window.removeEventListener('blur', noteFocus);
    };
  }, []);

  async function endLoad() {
    noteAnswer();
    if (isOut()) return;
    const isBack = isComingBack.current;
    const isSilent = !hasReported.current;
    const isFirst = visits.current.position < 0;
    hasReported.current = false;
    isComingBack.current = false;
    if (isSilent && isFirst) moveTo(url, {});
    else if (isSilent && !isBack) {
      enter({});
      show(stranger.current);
    }
    setLoading(false);
    // A page that does not report may be at the last known address. If not, the browser delivers no message to it.
    onLoadEnd?.(place.current);
    // Some browsers fire "load" for a failed load, too.
    if (onError && isSilent && isFirst && (await isFailed()) && frame.current) onError();
  }

  useImperativeHandle(ref, () => ({
    goBack: () => {
      arrow.current = 'pressed';
      window.focus();
      // The frame's steps are the newest of the browser's own history.
      window.history.back();
    },
    post: (text, address) => {
      const origin = parseWebAddress(address)?.origin;
      if (origin) frame.current?.contentWindow?.postMessage(text, origin);
    },
    runScript: () => undefined,
    scrollToTop: () => frame.current?.contentWindow?.postMessage('{"target":"scrollToTop"}', '*'),
    comeBack: () => stepBackInPage(comeBack),
  }));

  return (
    <View style={[styles.page, style]}>
      <iframe
        ref={frame}
        src={url}
        title={title}
        style={FRAME}
        // All that a page needs, except leading the whole app away.
        sandbox="allow-scripts allow-same-origin allow-forms allow-modals allow-popups allow-popups-to-escape-sandbox allow-downloads"
        // Holds for the address above, and ends where a link leads to another host.
        allow={isForeignPage(url) ? undefined : 'clipboard-write; fullscreen'}
        onLoad={() => void endLoad()}
      />
      {isLoading && renderLoading && <View style={styles.cover}>{renderLoading()}</View>}
    </View>
  );
}

/** Whether somebody has pressed something in the last seconds, be it in a page. */
const isActive = () => navigator.userActivation?.isActive ?? true;

const untilSilent = () => new Promise<void>((resolve) => setTimeout(resolve, ANSWER_TIMEOUT / 2));

/** Long enough for the next page of the service to tell its address, and too short to be deceived. */
const UNNAMED_AFTER = 500;

/** As many entries as Chromium keeps, and WebKit. */
const FULL_HISTORY = [50, 100];

/** The document is there, though its pictures may not be. */
const READABLE_REPORT = '{"isReadable":true}';

const APP_LINK_REPORT = /^\{"appLink":("[^"]+")\}$/;

const SCROLL_REPORT = /^\{"scrollY":(-?[\d.]+)\}$/;

const FRAME = { border: 0, width: '100%', height: '100%' } as const;

const styles = StyleSheet.create({
  page: { flex: 1 },
  cover: StyleSheet.absoluteFill,
});
