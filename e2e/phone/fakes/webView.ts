import { runInNewContext } from 'node:vm';

import type { System } from './device';
import type { Network } from './network';
import type { Renderer } from './renderer';
import type { View } from './views';

type Source = { uri?: string; headers?: Record<string, string> | { name: string; value: string }[] };

export const isWebView = ({ type }: View) => type === 'RNCWebView';

/** The address and the headers of the request that the app wants a web view to make. */
export function sourceOf({ props }: View): { url: string; headers: Record<string, string> } {
  const { uri = 'about:blank', headers = {} } = props.newSource as Source;
  const pairs = Array.isArray(headers) && headers.map(({ name, value }) => [name, value]);
  return { url: uri, headers: pairs ? Object.fromEntries(pairs) : { ...headers } };
}

/** A web view. It requests its pages and keeps their history, but runs none of them: the walk plays the page. */
export class WebView {
  /** The messages that the app has posted to the page. */
  readonly received: string[] = [];
  private readonly history: string[] = [];
  private requestedUrl = '';

  constructor(
    public view: View,
    private readonly system: System,
    private readonly renderer: Renderer,
    private readonly network: Network,
  ) {}

  get url(): string {
    return this.history.at(-1) ?? '';
  }

  update(view: View): void {
    this.view = view;
    const { url, headers } = sourceOf(view);
    if (url === this.requestedUrl) return;
    this.requestedUrl = url;
    this.load(url, headers);
  }

  load(url: string, headers: Record<string, string> = {}): void {
    this.history.push(url);
    this.tell('topLoadingStart', { loading: true });
    this.network.send({ method: 'GET', url, headers, isPage: true }, (reply) => {
      if (reply) this.tell('topLoadingFinish');
      else this.tell('topLoadingError', { code: -2, description: 'The host cannot be reached.' });
    });
  }

  post(data: string): void {
    // Android names only the origin of the page that posts.
    this.tell('topMessage', { data, url: this.system === 'android' ? new URL(this.url).origin : this.url });
  }

  obey(command: string, [script]: unknown[]): void {
    if (command === 'goBack' && this.history.length > 1) this.load(this.history.splice(-2)[0]!);
    if (command === 'reload') this.load(this.history.pop()!);
    if (command === 'injectJavaScript' && String(script).includes('MessageEvent'))
      this.receive(String(script));
  }

  /** Pages listen on the window on iOS and on the document on Android. */
  private receive(script: string): void {
    const listening = { dispatchEvent: ({ data }: MessageEvent) => this.received.push(data) };
    const deaf = { dispatchEvent: () => true };
    const [window, document] = this.system === 'ios' ? [listening, deaf] : [deaf, listening];
    runInNewContext(script, { window, document, location: new URL(this.url), MessageEvent });
  }

  private tell(event: string, more: object = {}): void {
    const state = { url: this.url, title: '', loading: false, canGoBack: this.history.length > 1 };
    this.renderer.fire(this.view, event, { ...state, canGoForward: false, ...more });
  }
}

/** Gives every web view that mounts its fake, and returns them by the view's tag. */
export function hostWebViews(system: System, renderer: Renderer, network: Network): Map<number, WebView> {
  const webViews = new Map<number, WebView>();
  renderer.mountListeners.push((placed) => {
    for (const { view } of placed.filter((each) => isWebView(each.view))) {
      const webView = webViews.get(view.tag) ?? new WebView(view, system, renderer, network);
      webViews.set(view.tag, webView);
      webView.update(view);
    }
  });
  renderer.commandListeners.push(({ view, name, args }) => webViews.get(view.tag)?.obey(name, args));
  return webViews;
}
