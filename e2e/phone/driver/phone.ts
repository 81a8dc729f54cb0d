import { copyOut, Screen } from './screen';
import type { LoggedRequest, Service } from '../../../service/server';
import { startApp, type AppProcess } from '../fakes/appProcess';
import type { Device, LaunchCause, NativeModules } from '../fakes/device';
import { deliverLink } from '../fakes/incomingLink';
import { Network } from '../fakes/network';
import { connectionOf, OWN_SCHEME } from '../fakes/systemModules';
import type { Props } from '../fakes/views';
import { isWebView, sourceOf } from '../fakes/webView';

type PushData = Record<string, string>;

/** A page in a web view. The walk plays its part. */
export type HostedPage = {
  /** The address and the headers of its first request. */
  source: { url: string; headers: Record<string, string> };
  props: Props;
  url(): string;
  /** The messages from the app, oldest first. */
  received(): unknown[];
  /** A frame in the page has an address of its own. */
  post(message: object | string, sender?: string): Promise<void>;
  followLink(url: string): Promise<void>;
  /** The same on Android, while the script is too busy to answer in time. */
  followLinkUnheard(url: string): Promise<void>;
  /** Makes an entry in its history, and stays the same document. */
  step(): Promise<void>;
  /** Follows a link with `target="_blank"`. */
  openWindow(url: string): Promise<void>;
  /** The system ends the page's process. */
  endProcess(): Promise<void>;
};

/** A phone with the app installed: the screen, and all that the system does to an app. */
export class Phone extends Screen {
  private readonly network: Network;
  private app!: AppProcess;
  private isInFront = true;
  private cause: LaunchCause = {};
  private lastTaskId = 0;

  constructor(
    readonly device: Device,
    readonly service: Service,
    private readonly modules: NativeModules,
    private readonly assertSound: () => void,
  ) {
    super();
    this.network = new Network(device, service.port);
  }

  get renderer() {
    return this.app.renderer;
  }

  async wait(milliseconds: number): Promise<void> {
    await this.device.clock.advance(milliseconds);
    this.assertSound();
  }

  /** Ends the app if it runs, and launches it. What it has stored stays. */
  async restart(cause: LaunchCause = {}): Promise<void> {
    this.device.clock.cancelAll();
    this.isInFront = true;
    this.cause = cause;
    this.app = startApp(this.device, this.network, cause, this.modules);
    await this.pause();
  }

  /** Android destroys the app's activity and makes another. The script goes on, and renders the app anew. */
  async recreateActivity(): Promise<void> {
    this.app.recreateActivity();
    await this.pause();
  }

  /** The user unfolds or folds the phone. */
  async resize(width: number): Promise<void> {
    const screen = { ...this.device.screen, width };
    this.device.screen = screen;
    this.renderer.resize();
    await this.emit('didUpdateDimensions', { window: screen, screen });
  }

  /** What the update SDK does to run a new script. The system does not notice. */
  reload(): Promise<void> {
    return this.restart({ ...this.cause, isReload: true });
  }

  /** Sends an event of a native module: `emit('keyboardDidShow', …)`. */
  async emit(event: string, payload?: unknown): Promise<void> {
    this.app.emit(event, payload);
    await this.pause();
  }

  /** A path such as "car/1029" is opened under the app's own scheme. */
  openLink(link: string): Promise<void> {
    deliverLink(this.app.emit, /^\w+:/.test(link) ? link : `kavrin://${link}`);
    return this.pause();
  }

  async pressBack(): Promise<void> {
    if (this.device.system !== 'android') throw new Error('Only Android has a back key.');
    await this.emit('hardwareBackPress');
  }

  /** By Android's key, or by the arrow of the screen. */
  goBack(): Promise<void> {
    return this.device.system === 'android' ? this.pressBack() : this.tap('뒤로 가기');
  }

  /** Whether the app has handed the back key to the system, which closes it. */
  get hasExited(): boolean {
    return this.calls('DeviceEventManager', 'invokeDefaultBackPressHandler').length > 0;
  }

  async goToBackground(): Promise<void> {
    this.isInFront = false;
    if (this.device.system === 'ios') this.app.emit('appStateDidChange', { app_state: 'inactive' });
    await this.emit('appStateDidChange', { app_state: 'background' });
  }

  comeToFront(): Promise<void> {
    this.isInFront = true;
    return this.emit('appStateDidChange', { app_state: 'active' });
  }

  setOnline(isOnline: boolean): Promise<void> {
    this.device.isOnline = isOnline;
    return this.emit('netInfo.networkStatusDidChange', connectionOf(this.device));
  }

  /** A push arrives, in front or in the background. */
  async deliverPush(data: PushData): Promise<void> {
    if (this.isInFront) this.app.emit('rnfb_messaging_message_received', { data });
    else if (this.device.system === 'ios')
      this.app.emit('rnfb_messaging_message_received_background', { data });
    else {
      this.lastTaskId += 1;
      const task = 'ReactNativeFirebaseMessagingHeadlessTask';
      this.app.call('AppRegistry', 'startHeadlessTask', this.lastTaskId, task, { data });
    }
    await this.pause();
  }

  /** The user taps the notification of a push while the app runs. */
  tapPush(data: PushData): Promise<void> {
    this.app.emit('rnfb_messaging_notification_opened', { data });
    return this.comeToFront();
  }

  /** The same for a push of Braze, whose SDK tells of the tap, and opens the link as any other app would. */
  async tapCampaignPush(link: string): Promise<void> {
    this.app.emit('pushNotificationEvent', { payload_type: 'push_opened', url: link });
    await this.comeToFront();
    await this.openLink(link);
  }

  /** Waits for the web view on the screen. */
  async page(): Promise<HostedPage> {
    const find = () => this.findAll({}).findLast(isWebView);
    const webView = await this.waitFor(() => this.app.webViews.byTag.get(find()?.tag ?? 0), 'a web view');
    await this.pause();
    return {
      source: sourceOf(webView.view),
      props: webView.view.props,
      url: () => webView.url,
      received: () => webView.received.map((text) => JSON.parse(text)),
      post: (message, sender) => {
        webView.post(typeof message === 'string' ? message : JSON.stringify(message), sender);
        return this.pause();
      },
      followLink: (url) => {
        webView.navigate(new URL(url, webView.url).href);
        return this.pause();
      },
      followLinkUnheard: (url) => {
        webView.navigateUnheard(url);
        return this.pause();
      },
      step: () => {
        webView.step();
        return this.pause();
      },
      openWindow: (url) => {
        webView.openWindow(new URL(url, webView.url).href);
        return this.pause();
      },
      endProcess: () => {
        webView.endProcess();
        return this.pause();
      },
    };
  }

  /** The requests so far whose path contains `path`. */
  requests(path: string, method?: string): LoggedRequest[] {
    return this.service.requests.filter(
      (request) => request.url.pathname.includes(path) && (!method || request.method === method),
    );
  }

  /** Waits for such a request, and gives the latest. */
  sent(path: string, method?: string): Promise<LoggedRequest> {
    return this.waitFor(() => this.requests(path, method).at(-1), `a request to ${path}`);
  }

  /** A slow server: it takes requests to `path`, but its replies come only when the result is called. */
  holdReplies(path: string): () => void {
    return this.network.hold(path);
  }

  /** The arguments of each call of a native module's method: `calls('BrazeReactBridge', 'logCustomEvent')`. */
  calls(module: string, method: string): unknown[][] {
    const calls = this.device.calls.filter((call) => call.module === module && call.method === method);
    return copyOut(calls.map(({ args }) => args));
  }

  /** The addresses that the app has handed to other apps. Its page in the system's settings is "app-settings:". */
  get openedOutside(): string[] {
    return this.device.calls
      .filter(({ method }) => method === 'openURL' || method === 'openSettings')
      .map(({ args: [url = 'app-settings:'] }) => String(url))
      .filter((url) => !url.startsWith(OWN_SCHEME));
  }
}
