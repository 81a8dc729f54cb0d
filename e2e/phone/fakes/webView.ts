import { runInNewContext } from 'node:vm';

import type { Device, NativeModule } from './device';
import type { Network } from './network';
import type { Renderer } from './renderer';
import type { View } from './views';

type Headers = Record<string, string>;
type Source = { uri?: string; headers?: Headers | { name: string; value: string }[] };
type Call = (module: string, method: string, ...args: unknown[]) => void;

export const isWebView = ({ type }: View) => type === 'RNCWebView';

/** The address and the headers of the request that the app wants a web view to make. */
export function sourceOf({ props }: View): { url: string; headers: Headers } {
  const { uri = 'about:blank', headers = {} } = props.newSource as Source;
  const pairs = Array.isArray(headers) && headers.map(({ name, value }) => [name, value]);
  return { url: uri, headers: pairs ? Object.fromEntries(pairs) : { ...headers } };
}

/** The native half of the library for one phone: its module, and what its web views ask the script. */
export class WebViews {
  readonly byTag = new Map<number, WebView>();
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
    renderer.commandListeners.push(({ view, name, args }) => this.byTag.get(view.tag)?.obey(name, args));
  }

  readonly module: NativeModule = {
    shouldStartLoadWithLockIdentifier: (mayLoad: boolean, lock: number) => {
      this.decisions.get(lock)?.(mayLoad);
      this.decisions.delete(lock);
    },
  };

  /** Asks the script whether the view may go there. */
  ask(view: View, event: object, decide: (mayLoad: boolean) => void): void {
    this.lastLock += 1;
    this.decisions.set(this.lastLock, decide);
    this.tell(view, 'ShouldStartLoadWithRequest', { ...event, lockIdentifier: this.lastLock });
  }

  /** On Android these events pass the view by: they come through a module of the script, under the view's name. */
  tell(view: View, event: string, nativeEvent: object): void {
    if (this.device.system === 'ios') this.renderer.fire(view, `top${event}`, nativeEvent);
    else {
      const { messagingModuleName } = view.props;
      this.call('RNCWebViewMessagingModule', `on${event}`, { nativeEvent, messagingModuleName });
    }
  }
}

/** A step within a page shares its document. */
type Entry = { url: string; document: object };

/** A web view. It requests its pages and keeps their history, but runs none of them: the walk plays the page. */
export class WebView {
  /** The messages that the app has posted to the page. */
  readonly received: string[] = [];
  private readonly history: Entry[] = [];
  private requested = '';
  private hasProcess = true;

  constructor(
    public view: View,
    private readonly all: WebViews,
  ) {}

  private get isIos(): boolean {
    return this.all.device.system === 'ios';
  }

  get url(): string {
    return (this.hasProcess && this.history.at(-1)?.url) || '';
  }

  update(view: View): void {
    this.view = view;
    const { url } = sourceOf(view);
    if (url === this.requested) return;
    this.requested = url;
    this.loadSource();
  }

  /** What the app wants loaded. Only iOS asks whether that may be. */
  private loadSource(): void {
    const { url, headers } = sourceOf(this.view);
    // iOS knows no backslash in an address, and escapes it: what stands before it can become a user's name.
    this.open(new URL(this.isIos ? url.replaceAll('\\', '%5C') : url).href, headers);
  }

  private open(url: string, headers?: Headers): void {
    if (this.isIos) this.navigate(url, headers);
    else this.load(url, headers);
  }

  /** A page goes somewhere, or a frame in it. */
  navigate(url: string, headers?: Headers, isReplacement = false): void {
    this.all.ask(
      this.view,
      this.state({ url }),
      (mayLoad) => mayLoad && this.load(url, headers, isReplacement),
    );
  }

  /** Android waits a quarter of a second for the script's word. After that it tries any address as a page. */
  navigateUnheard(url: string): void {
    this.all.ask(this.view, this.state({ url }), () => undefined);
    this.history.push({ url, document: {} });
    this.tell('topLoadingFinish');
    this.tell('topLoadingError', { code: -10, description: 'net::ERR_UNKNOWN_URL_SCHEME' });
    this.tell('topLoadingStart');
  }

  /** iOS keeps the pages of the history as they were, and runs nothing in them. */
  private restore(url: string): void {
    this.all.ask(this.view, this.state({ url }), (mayLoad) => {
      if (!mayLoad) return;
      this.tell('topLoadingStart', { url, loading: true });
      this.history.splice(-2, 2, { url, document: {} });
      this.tell('topLoadingFinish');
    });
  }

  /** iOS names a page as soon as it is asked for, Android once it is there. */
  private load(url: string, headers: Headers = {}, isReplacement = false): void {
    this.hasProcess = true;
    if (this.isIos) this.tell('topLoadingStart', { url, loading: true });
    this.all.network.send({ method: 'GET', url, headers, isPage: true }, (reply) => {
      if (isReplacement) this.history.pop();
      this.history.push({ url, document: {} });
      if (!this.isIos) this.tell('topLoadingStart', { loading: true });
      if (!reply) {
        // Where no page has been before, iOS does not say which one has failed.
        const isNowhere = this.isIos && this.history.length === 1;
        this.tell('topLoadingError', {
          code: -2,
          description: 'The host cannot be reached.',
          ...(isNowhere && { url: '' }),
        });
        return;
      }
      this.beginDocument();
      this.tell('topLoadingFinish');
    });
  }

  /** What the app has every page run first. */
  private beginDocument(): void {
    const page = {
      location: { href: this.url },
      history: {},
      addEventListener: () => undefined,
      ReactNativeWebView: { postMessage: (text: string) => this.post(text) },
    };
    const script = this.view.props.injectedJavaScriptBeforeContentLoaded ?? '';
    runInNewContext(String(script), { window: page, ...page });
  }

  /** The page calls `history.pushState`, or is back from there. Only Android tells of it. */
  step(): void {
    this.history.push({ ...this.history.at(-1)! });
    this.tellStep();
  }

  private tellStep(): void {
    if (!this.isIos) this.tell('topLoadingStart');
  }

  /** A link with `target="_blank"`. Without a listener Android leaves it to the system's browser. */
  openWindow(url: string): void {
    if (this.view.props.hasOnOpenWindowEvent) this.tell('topOpenWindow', { targetUrl: url });
    else if (this.isIos) this.navigate(url);
    else this.all.device.calls.push({ module: 'WebView', method: 'openURL', args: [url] });
  }

  /** A message of the page, or of a frame at another address. Android names only the sender's origin. */
  post(data: string, sender = this.url): void {
    const url = this.isIos ? sender : new URL(sender).origin;
    this.all.tell(this.view, 'Message', this.state({ data, url }));
  }

  /** The system ends the page's process. On Android nothing can be done with the view from then on. */
  endProcess(): void {
    const state = this.state();
    this.hasProcess = false;
    this.all.renderer.fire(this.view, this.isIos ? 'topContentProcessDidTerminate' : 'topRenderProcessGone', {
      ...state,
      ...(!this.isIos && { didCrash: false }),
    });
  }

  obey(command: string, [script]: unknown[]): void {
    if (!this.hasProcess && !this.isIos)
      this.all.device.fail(`"${command}" on a web view whose process has ended.`);
    if (command === 'goBack' && this.history.length > 1) {
      const [former, last] = this.history.slice(-2) as [Entry, Entry];
      if (former.document === last.document) {
        this.history.pop();
        this.tellStep();
      } else if (this.isIos) this.restore(former.url);
      else this.open(this.history.splice(-2)[0]!.url);
    }
    // Without a process iOS knows no address, and the library starts again with the first one.
    if (command === 'reload') {
      if (this.url) this.open(this.history.pop()!.url);
      else this.loadSource();
    }
    if (command === 'injectJavaScript') this.run(String(script));
  }

  /** Of the app's scripts only those that post a message or lead elsewhere mean anything to a page that does not run. */
  private run(script: string): void {
    if (!/MessageEvent|location\.(href =|replace)/.test(script) || !this.url) return;
    const leave = (url: string) => this.navigate(url);
    const location = {
      origin: new URL(this.url).origin,
      set href(url: string) {
        leave(url);
      },
      replace: (url: string) => this.navigate(url, undefined, true),
    };
    // Pages listen on the window on iOS and on the document on Android.
    const listening = { dispatchEvent: ({ data }: MessageEvent) => this.received.push(data) };
    const deaf = { dispatchEvent: () => true };
    const [window, document] = this.isIos
      ? [listening, deaf]
      : [{ ...deaf, navigation: this.navigation() }, listening];
    runInNewContext(script, { window, document, location, MessageEvent });
  }

  /** As Chromium has it: the web view of iOS came to it late. */
  private navigation(): object {
    const { document } = this.history.at(-1)!;
    const entries = this.history.map((entry, key) => ({ key, sameDocument: entry.document === document }));
    const traverseTo = (key: number) => {
      this.history.length = key + 1;
      this.tellStep();
      return { finished: Promise.resolve() };
    };
    return { entries: () => entries, currentEntry: entries.at(-1), traverseTo };
  }

  private state(more: object = {}): object {
    const canGoBack = this.history.length > 1;
    return { url: this.url, title: '', loading: false, canGoBack, canGoForward: false, ...more };
  }

  private tell(event: string, more?: object): void {
    this.all.renderer.fire(this.view, event, this.state(more));
  }
}
