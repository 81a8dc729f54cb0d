import { copyFromApp, Screen } from './screen';
import type { LoggedRequest, Service } from '../../../service/server';
import { startApp, type AppProcess } from '../fakes/appProcess';
import type { Device, LaunchCause, NativeModules } from '../fakes/device';
import { deliverLink } from '../fakes/incomingLink';
import { Network } from '../fakes/network';
import { getConnectionState, OWN_SCHEME } from '../fakes/systemModules';
import type { Props } from '../fakes/views';
import { isWebView, getPageRequest } from '../fakes/webView';

type PushData = Record<string, string>;

/** A page in a web view. The phone tests don't run pages. Instead, a test calls these functions to do what a page would do. */
export type HostedPage = {
  /** The address and the headers of the request that loads the page. */
  source: { url: string; headers: Record<string, string> };
  props: Props;
  url(): string;
  /** The messages from the app, oldest first. */
  received(): unknown[];
  /** Sends a message to the app. `sender` is the address of a frame inside the page, if that sends the message. */
  post(message: object | string, sender?: string): Promise<void>;
  followLink(url: string): Promise<void>;
  /** Follows a link on Android while the app is too busy to decide in time if the web view may load it. */
  followLinkWhileBusy(url: string): Promise<void>;
  /** Adds an entry to the history without loading another page, as `history.pushState` does. */
  pushHistoryEntry(): Promise<void>;
  /** Follows a link with `target="_blank"`. */
  openWindow(url: string): Promise<void>;
  /** The system ends the page's process. */
  endProcess(): Promise<void>;
};

/** A simulated phone with the app. Its methods do what the user or the system does, and read what the app has done. */
export class Phone extends Screen {
  private readonly network: Network;
  private app!: AppProcess;
  private isInForeground = true;
  private cause: LaunchCause = {};
  private lastTaskId = 0;

  constructor(
    readonly device: Device,
    readonly service: Service,
    private readonly modules: NativeModules,
    /** Throws an error if a fault was found. */
    private readonly assertNoFaults: () => void,
  ) {
    super();
    this.network = new Network(device, service.port);
  }

  get renderer() {
    return this.app.renderer;
  }

  async wait(milliseconds: number): Promise<void> {
    await this.device.clock.advance(milliseconds);
    this.assertNoFaults();
  }

  /** Ends the app if it is running, and launches it again. The phone's storage stays as it is. */
  async restart(cause: LaunchCause = {}): Promise<void> {
    this.device.clock.cancelAll();
    this.isInForeground = true;
    this.cause = cause;
    this.app = startApp(this.device, this.network, cause, this.modules);
    await this.pause();
  }

  /** Android destroys the app's activity and creates a new one. JavaScript keeps running, and renders the app again. */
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

  /** Restarts only the app's JavaScript, as the SDK for updates does. For the system, the app keeps running. */
  reload(): Promise<void> {
    return this.restart({ ...this.cause, isReload: true });
  }

  /** Sends an event from a native module to the app: `emit('keyboardDidShow', …)`. */
  async emit(event: string, payload?: unknown): Promise<void> {
    this.app.emit(event, payload);
    await this.pause();
  }

  /** Opens a link in the running app. A path such as "car/1029" stands for "kavrin://car/1029". */
  openLink(link: string): Promise<void> {
    deliverLink(this.app.emit, /^\w+:/.test(link) ? link : `kavrin://${link}`);
    return this.pause();
  }

  async pressBack(): Promise<void> {
    if (this.device.system !== 'android') throw new Error('Only Android has a back key.');
    await this.emit('hardwareBackPress');
  }

  /** Goes back with Android's back key, or with the arrow on the screen on iOS. */
  goBack(): Promise<void> {
    return this.device.system === 'android' ? this.pressBack() : this.tap('뒤로 가기');
  }

  /** True if the app has not handled the back key. The system then closes the app. */
  get hasExited(): boolean {
    return this.calls('DeviceEventManager', 'invokeDefaultBackPressHandler').length > 0;
  }

  async goToBackground(): Promise<void> {
    this.isInForeground = false;
    if (this.device.system === 'ios') this.app.emit('appStateDidChange', { app_state: 'inactive' });
    await this.emit('appStateDidChange', { app_state: 'background' });
  }

  comeToFront(): Promise<void> {
    this.isInForeground = true;
    return this.emit('appStateDidChange', { app_state: 'active' });
  }

  setOnline(isOnline: boolean): Promise<void> {
    this.device.isOnline = isOnline;
    return this.emit('netInfo.networkStatusDidChange', getConnectionState(this.device));
  }

  /** Delivers a Firebase push to the app, which is in the foreground or in the background. */
  async deliverPush(data: PushData): Promise<void> {
    if (this.isInForeground) this.app.emit('rnfb_messaging_message_received', { data });
    else if (this.device.system === 'ios')
      this.app.emit('rnfb_messaging_message_received_background', { data });
    else {
      // In the background, Android starts a task without a screen ("headless") for each push.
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

  /** The user taps a push of Braze. Its SDK reports the tap to the app, and then opens the link of the push. */
  async tapCampaignPush(link: string): Promise<void> {
    this.app.emit('pushNotificationEvent', { payload_type: 'push_opened', url: link });
    await this.comeToFront();
    await this.openLink(link);
  }

  /** Waits until the screen shows a web view, and returns its page. */
  async page(): Promise<HostedPage> {
    const findWebView = () => this.app.webViews.byTag.get(this.findAll({}).findLast(isWebView)?.tag ?? 0);
    const webView = await this.waitFor(findWebView, 'a web view');
    await this.pause();
    return {
      source: getPageRequest(webView.view),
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
      followLinkWhileBusy: (url) => {
        webView.navigateWhileAppIsBusy(url);
        return this.pause();
      },
      pushHistoryEntry: () => {
        webView.pushHistoryEntry();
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

  /** Returns all requests so far whose path contains `path`. */
  requests(path: string, method?: string): LoggedRequest[] {
    return this.service.requests.filter(
      (request) => request.url.pathname.includes(path) && (!method || request.method === method),
    );
  }

  /** Waits until there is a request whose path contains `path`. Returns the latest one. */
  sent(path: string, method?: string): Promise<LoggedRequest> {
    return this.waitFor(() => this.requests(path, method).at(-1), `a request to ${path}`);
  }

  /**
   * Simulates a slow server. It receives requests to `path`, but the app gets no reply. Returns a function that delivers all
   * replies.
   */
  holdReplies(path: string): () => void {
    return this.network.holdReplies(path);
  }

  /** Returns the arguments of each call of a native method: `calls('BrazeReactBridge', 'logCustomEvent')`. */
  calls(module: string, method: string): unknown[][] {
    const calls = this.device.calls.filter((call) => call.module === module && call.method === method);
    return copyFromApp(calls.map(({ args }) => args));
  }

  /** The links that the app has opened in other apps. "app-settings:" stands for the app's page in the phone's settings. */
  get openedOutside(): string[] {
    return this.device.calls
      .filter(({ method }) => method === 'openURL' || method === 'openSettings')
      .map(({ args: [url = 'app-settings:'] }) => String(url))
      .filter((url) => !url.startsWith(OWN_SCHEME));
  }
}
