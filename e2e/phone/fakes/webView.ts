import { runInNewContext } from 'node:vm';

import type { Device, NativeModule } from './device';
import type { Network } from './network';
import type { Renderer } from './renderer';
import type { View } from './views';

type Headers = Record<string, string>;
type Source = { uri?: string; headers?: Headers | { name: string; value: string }[] };
type Call = (module: string, method: string, ...args: unknown[]) => void;

export const isWebView = ({ type }: View) => type === 'RNCWebView';

/** Returns the address and the headers of the request with which a web view loads its first page. */
export function getPageRequest({ props }: View): { url: string; headers: Headers } {
  const { uri = 'about:blank', headers = {} } = props.newSource as Source;
  const pairs = Array.isArray(headers) && headers.map(({ name, value }) => [name, value]);
  return { url: uri, headers: pairs ? Object.fromEntries(pairs) : { ...headers } };
}

/** The native part of react-native-webview for one phone. It knows all web views, and connects them with the app. */
export class WebViews {
  readonly byTag = new Map<number, WebView>();
  /**
   * Before a web view loads a page, the app decides if it may. These functions wait for the decisions, each with a number
   * that the library calls "lock".
   */
  private readonly decisions = new Map<number, (mayLoad: boolean) => void>();
  private lastLock = 0;

  constructor(
    readonly device: Device,
    readonly renderer: Renderer,
    readonly network: Network,
    private readonly call: Call,
  ) {
    renderer.mountListeners.push((placed) => {
      for (const { view } of placed.filter((each) => isWebView(each.view))) {
        const webView = this.byTag.get(view.tag) ?? new WebView(view, this);
        this.byTag.set(view.tag, webView);
        webView.update(view);
      }
    });
    renderer.commandListeners.push(({ view, name, args }) =>
      this.byTag.get(view.tag)?.runCommand(name, args),
    );
  }

  readonly module: NativeModule = {
    shouldStartLoadWithLockIdentifier: (mayLoad: boolean, lock: number) => {
      this.decisions.get(lock)?.(mayLoad);
      this.decisions.delete(lock);
    },
  };

  /** Asks the app if the web view may load a page. `decide` is called with the answer. */
  askForDecision(view: View, event: object, decide: (mayLoad: boolean) => void): void {
    this.lastLock += 1;
    this.decisions.set(this.lastLock, decide);
    this.sendEvent(view, 'ShouldStartLoadWithRequest', { ...event, lockIdentifier: this.lastLock });
  }

  /**
   * Sends an event to the app. On iOS it is an event of the view. On Android the library calls a JavaScript module instead,
   * with the name of the view.
   */
  sendEvent(view: View, event: string, nativeEvent: object): void {
    if (this.device.system === 'ios') this.renderer.fire(view, `top${event}`, nativeEvent);
    else {
      const { messagingModuleName } = view.props;
      this.call('RNCWebViewMessagingModule', `on${event}`, { nativeEvent, messagingModuleName });
    }
  }
}

/** An entry in the history of a web view. Two entries have the same `document` if the page was not loaded in between. */
type Entry = { url: string; document: object };

/**
 * A web view. It loads pages and has a history, but doesn't run the pages. Instead, the test does what a page would do. See
 * `HostedPage` in `driver/phone.ts`.
 */
export class WebView {
  /** The messages that the app has posted to the page. */
  readonly received: string[] = [];
  private readonly history: Entry[] = [];
  private requestedUrl = '';
  private hasProcess = true;

  constructor(
    public view: View,
    private readonly webViews: WebViews,
  ) {}

  private get isIos(): boolean {
    return this.webViews.device.system === 'ios';
  }

  get url(): string {
    return (this.hasProcess && this.history.at(-1)?.url) || '';
  }

  /** Receives the current props. Loads the page if its address has changed. */
  update(view: View): void {
    this.view = view;
    const { url } = getPageRequest(view);
    if (url === this.requestedUrl) return;
    this.requestedUrl = url;
    this.loadSourceFromProps();
  }

  /** Loads the page that the app has set in the props. */
  private loadSourceFromProps(): void {
    const { url, headers } = getPageRequest(this.view);
    // Android treats a backslash in an address as a slash, but iOS escapes it. So the host can be another one on iOS: the
    // part before the backslash may become a user name.
    this.loadForApp(new URL(this.isIos ? url.replaceAll('\\', '%5C') : url).href, headers);
  }

  /**
   * Loads a page on behalf of the app. Even then, iOS asks the app if the web view may load the page. Android doesn't.
   */
  private loadForApp(url: string, headers?: Headers): void {
    if (this.isIos) this.navigate(url, headers);
    else this.load(url, headers);
  }

  /** Loads another page if the app allows it, for example after a tap on a link. */
  navigate(url: string, headers?: Headers, isReplacement = false): void {
    this.webViews.askForDecision(
      this.view,
      this.createEventData({ url }),
      (mayLoad) => mayLoad && this.load(url, headers, isReplacement),
    );
  }

  /**
   * Follows a link while the app is too busy to decide if the web view may load it. Android waits a quarter of a second
   * for the decision, and then loads the address as a page. For a link to another app, that fails.
   */
  navigateWhileAppIsBusy(url: string): void {
    this.webViews.askForDecision(this.view, this.createEventData({ url }), () => undefined);
    this.history.push({ url, document: {} });
    this.sendEvent('topLoadingFinish');
    this.sendEvent('topLoadingError', { code: -10, description: 'net::ERR_UNKNOWN_URL_SCHEME' });
    this.sendEvent('topLoadingStart');
  }

  /** Goes back to a page on iOS. It appears as it was before: iOS doesn't load it again, and runs no scripts in it. */
  private goBackOnIos(url: string): void {
    this.webViews.askForDecision(this.view, this.createEventData({ url }), (mayLoad) => {
      if (!mayLoad) return;
      this.sendEvent('topLoadingStart', { url, loading: true });
      this.history.splice(-2, 2, { url, document: {} });
      this.sendEvent('topLoadingFinish');
    });
  }

  /** Loads a page. iOS reports the new address when the request is sent, Android only when the answer has come. */
  private load(url: string, headers: Headers = {}, isReplacement = false): void {
    this.hasProcess = true;
    if (this.isIos) this.sendEvent('topLoadingStart', { url, loading: true });
    this.webViews.network.send({ method: 'GET', url, headers, isPage: true }, (reply) => {
      if (isReplacement) this.history.pop();
      this.history.push({ url, document: {} });
      if (!this.isIos) this.sendEvent('topLoadingStart', { loading: true });
      if (!reply) {
        // If the first page of a web view fails, iOS doesn't report its address.
        const hasNoAddress = this.isIos && this.history.length === 1;
        this.sendEvent('topLoadingError', {
          code: -2,
          description: 'The host cannot be reached.',
          ...(hasNoAddress && { url: '' }),
        });
        return;
      }
      this.runInjectedScript();
      this.sendEvent('topLoadingFinish');
    });
  }

  /** Runs the script that the app injects into each page before the page's own scripts. */
  private runInjectedScript(): void {
    const page = {
      location: { href: this.url },
      history: {},
      addEventListener: () => undefined,
      ReactNativeWebView: { postMessage: (text: string) => this.post(text) },
    };
    const script = this.view.props.injectedJavaScriptBeforeContentLoaded ?? '';
    runInNewContext(String(script), { window: page, ...page });
  }

  /** Adds an entry to the history without loading a page, as `history.pushState` does. */
  pushHistoryEntry(): void {
    this.history.push({ ...this.history.at(-1)! });
    this.reportHistoryChange();
  }

  /** Reports a change of the history without a new page. Only Android sends an event for that. */
  private reportHistoryChange(): void {
    if (!this.isIos) this.sendEvent('topLoadingStart');
  }

  /**
   * Follows a link with `target="_blank"`. If the app has no listener for that, iOS opens the page in the same web view, and
   * Android in the system's browser.
   */
  openWindow(url: string): void {
    if (this.view.props.hasOnOpenWindowEvent) this.sendEvent('topOpenWindow', { targetUrl: url });
    else if (this.isIos) this.navigate(url);
    else this.webViews.device.calls.push({ module: 'WebView', method: 'openURL', args: [url] });
  }

  /** Sends a message from the page, or from a frame in it, to the app. On Android the app only learns the sender's origin. */
  post(data: string, sender = this.url): void {
    const url = this.isIos ? sender : new URL(sender).origin;
    this.webViews.sendEvent(this.view, 'Message', this.createEventData({ data, url }));
  }

  /** The system ends the process of the page. After that, the app must not use this web view any more on Android. */
  endProcess(): void {
    const state = this.createEventData();
    this.hasProcess = false;
    this.webViews.renderer.fire(
      this.view,
      this.isIos ? 'topContentProcessDidTerminate' : 'topRenderProcessGone',
      {
        ...state,
        ...(!this.isIos && { didCrash: false }),
      },
    );
  }

  /** Carries out a command that the app sends to the web view through its ref. */
  runCommand(command: string, [script]: unknown[]): void {
    if (!this.hasProcess && !this.isIos)
      this.webViews.device.fail(`"${command}" on a web view whose process has ended.`);
    if (command === 'goBack' && this.history.length > 1) this.goBack();
    if (command === 'reload') {
      // If the process has ended on iOS, the web view has no address. The library then loads the first page again.
      if (this.url) this.loadForApp(this.history.pop()!.url);
      else this.loadSourceFromProps();
    }
    if (command === 'injectJavaScript') this.runScript(String(script));
  }

  private goBack(): void {
    const [previous, current] = this.history.slice(-2) as [Entry, Entry];
    if (previous.document === current.document) {
      this.history.pop();
      this.reportHistoryChange();
    } else if (this.isIos) {
      this.goBackOnIos(previous.url);
    } else {
      // Remove the previous page, too, because loading adds it to the history again.
      this.history.splice(-2);
      this.loadForApp(previous.url);
    }
  }

  /**
   * Runs a script that the app injects into the page. Only scripts that send a message to the page or open another address
   * have an effect. All others are ignored, since the page itself doesn't run.
   */
  private runScript(script: string): void {
    if (!/MessageEvent|location\.(href =|replace)/.test(script) || !this.url) return;
    const navigate = (url: string) => this.navigate(url);
    const location = {
      origin: new URL(this.url).origin,
      set href(url: string) {
        navigate(url);
      },
      replace: (url: string) => this.navigate(url, undefined, true),
    };
    // The app's messages are events. Pages listen for them on `window` on iOS, and on `document` on Android.
    const withListener = { dispatchEvent: ({ data }: MessageEvent) => this.received.push(data) };
    const withoutListener = { dispatchEvent: () => true };
    const [window, document] = this.isIos
      ? [withListener, withoutListener]
      : [{ ...withoutListener, navigation: this.createNavigationObject() }, withListener];
    runInNewContext(script, { window, document, location, MessageEvent });
  }

  /** Returns `window.navigation` for the page. Only Android's web view has it here, since older versions of iOS don't. */
  private createNavigationObject(): object {
    const { document } = this.history.at(-1)!;
    const entries = this.history.map((entry, key) => ({ key, sameDocument: entry.document === document }));
    const traverseTo = (key: number) => {
      this.history.length = key + 1;
      this.reportHistoryChange();
      return { finished: Promise.resolve() };
    };
    return { entries: () => entries, currentEntry: entries.at(-1), traverseTo };
  }

  /** Returns the fields that all events of a web view contain. */
  private createEventData(more: object = {}): object {
    const canGoBack = this.history.length > 1;
    return { url: this.url, title: '', loading: false, canGoBack, canGoForward: false, ...more };
  }

  private sendEvent(event: string, more?: object): void {
    this.webViews.renderer.fire(this.view, event, this.createEventData(more));
  }
}
