import { readFileSync } from 'node:fs';
import { constants, createContext, runInContext, Script } from 'node:vm';

import { animatedModule } from './animations';
import type { Clock } from './clock';
import type { Device, Emit, LaunchCause, NativeModule, NativeModules, System } from './device';
import { expoGlobal, expoModules } from './expoModules';
import { networkingModule, type Network } from './network';
import { Renderer } from './renderer';
import { sdkModules } from './sdkModules';
import { systemModules } from './systemModules';
import { WebViews } from './webView';
import { getPhoneScriptPath } from '../../../scripts/build';

type Callback = (...args: unknown[]) => void;
type CallableModule = Record<string, Callback>;

/** One run of the app, from its launch until the system ends it. */
export type AppProcess = {
  renderer: Renderer;
  webViews: WebViews;
  emit: Emit;
  recreateActivity(): void;
  /** Calls into the script, as the native side does. */
  call(module: string, method: string, ...args: unknown[]): void;
};

/** Modules that libraries look for and that a release binary lacks, or that they can do without. */
const ABSENT =
  /^(BlobModule|EXDevLauncher|Expo(Go|Updates|Observe|AppMetrics|ModulesCore)|ExponentConstants|PlatformLocalStorage|RNC_Async.*|NativeUnimoduleProxy|UIManager)$/;

/** A feature flag without a native value has React Native's default. */
const DEFAULT_FLAGS = new Proxy({}, { get: () => () => undefined });

/** What Node has and Hermes lacks. */
const NOT_IN_HERMES = [
  'Array.prototype.toSorted',
  'Object.groupBy',
  'Map.groupBy',
  'Intl.ListFormat',
  'Intl.PluralRules',
  'Intl.RelativeTimeFormat',
  'Intl.Segmenter',
];

const PRELUDE = `
${NOT_IN_HERMES.map((name) => `delete ${name};`).join('\n')}
Date = new Proxy(Date, {
  construct: (target, args, type) => Reflect.construct(target, args.length ? args : [phoneTime()], type),
});
Date.now = phoneTime;`;

const scripts: Partial<Record<System, Script>> = {};

function scriptOf(system: System): Script {
  const filename = getPhoneScriptPath(system);
  return (scripts[system] ??= new Script(readFileSync(filename, 'utf8'), { filename }));
}

/** Every call is noted. A method that no fake has does nothing, and resolves with null. */
function noteCalls(device: Device, module: string, fake: NativeModule): NativeModule {
  return new Proxy(fake, {
    get(_fake, method) {
      if (method === 'getConstants') return () => fake;
      if (typeof method !== 'string' || /^(then$|toJSON$|__|\$\$)/.test(method))
        return Reflect.get(fake, method);
      const member = method in fake ? fake[method] : async () => null;
      const isClass = /^[A-Z]/.test(method);
      if (typeof member !== 'function' || isClass) return member;
      return (...args: unknown[]) => {
        device.calls.push({ module, method, args });
        return member(...args);
      };
    },
  });
}

function moduleRegistry(device: Device, fakes: NativeModules, changes: NativeModules) {
  const made: NativeModules = { NativeReactNativeFeatureFlagsCxx: DEFAULT_FLAGS };
  const find = (name: string) =>
    (made[name] ??= noteCalls(device, name, { ...fakes[name], ...changes[name] }));
  return new Proxy(made, {
    get: (_made, name) => (typeof name !== 'string' || ABSENT.test(name) ? undefined : find(name)),
  });
}

function timersOf(clock: Clock) {
  const start = clock.now;
  const sinceStart = () => clock.now - start;
  const cancel = (id?: number) => clock.cancel(id);
  // What a callback returns is dropped: the clock would wait for a promise.
  const schedule = (run: Callback, delay: number, args: unknown[], period?: number) =>
    clock.after(delay, () => void run(...args), period);
  return {
    phoneTime: () => Math.floor(clock.now),
    nativePerformanceNow: sinceStart,
    setTimeout: (run: Callback, delay = 0, ...args: unknown[]) => schedule(run, delay, args),
    setInterval: (run: Callback, delay = 0, ...args: unknown[]) => schedule(run, delay, args, delay),
    requestAnimationFrame: (run: Callback) => schedule(() => run(sinceStart()), 16, []),
    clearTimeout: cancel,
    clearInterval: cancel,
    cancelAnimationFrame: cancel,
  };
}

/** React Native keeps the times of a start until the process runs another script. */
function performanceModule(clock: Clock, { isReload }: LaunchCause): NativeModule {
  const start = clock.now;
  return {
    now: () => clock.now - start,
    timeOrigin: () => start,
    getSupportedPerformanceEntryTypes: () => [],
    getReactNativeStartupTiming: () => ({
      startTime: start,
      ...(!isReload && { initializeRuntimeStart: start, executeJavaScriptBundleEntryPointStart: start }),
    }),
  };
}

/** Runs the system's release script in a JavaScript context that has only what the phone's binary gives. */
export function startApp(
  device: Device,
  network: Network,
  cause: LaunchCause,
  changes: NativeModules,
): AppProcess {
  const callables: Record<string, () => CallableModule> = {};
  const call: AppProcess['call'] = (module, method, ...args) => callables[module]!()[method]!(...args);
  const emit: Emit = (event, payload) => {
    renderer.keyboard.note(event, payload);
    call('RCTDeviceEventEmitter', 'emit', event, payload);
  };
  const renderer = new Renderer(device, emit);
  const webViews = new WebViews(device, renderer, network, call);
  const animated = animatedModule(device, emit, renderer.animated);
  const fakes = {
    ...systemModules(device, cause, emit),
    ...sdkModules(device, cause, emit),
    Networking: networkingModule(device, network, emit),
    RNCWebViewModule: webViews.module,
    NativeAnimatedModule: animated,
    NativeAnimatedTurboModule: animated,
    NativeDOMCxx: renderer.dom,
    NativePerformanceCxx: performanceModule(device.clock, cause),
  };

  const context = Object.assign(createContext(constants.DONT_CONTEXTIFY), timersOf(device.clock), {
    RN$Bridgeless: true,
    RN$registerCallableModule: (name: string, get: () => CallableModule) => (callables[name] = get),
    RN$LegacyInterop_UIManager_getConstants: () => ({
      ViewManagerNames: [],
      genericBubblingEventTypes: {},
      genericDirectEventTypes: {},
    }),
    RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({}),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => ({ NativeProps: {} }),
    __nativeComponentRegistry__hasComponent: () => true,
    nativeFabricUIManager: renderer.host,
    nativeModuleProxy: moduleRegistry(device, fakes, changes),
    nativeLoggingHook: (message: string) => process.env.PHONE_LOG && console.log(message),
    expo: { ...expoGlobal(), modules: moduleRegistry(device, expoModules(device), changes) },
    HermesInternal: {
      hasPromise: () => true,
      // Node's test runner fails the walk on a rejection that nobody handles.
      enablePromiseRejectionTracker: () => undefined,
      getRuntimeProperties: () => ({}),
    },
    atob,
    btoa,
    TextEncoder,
  });
  runInContext(PRELUDE, context);
  scriptOf(device.system).runInContext(context);
  const run = (rootTag: number) =>
    runInContext(
      `RN$AppRegistry.runApplication('main', { rootTag: ${rootTag}, initialProps: {}, fabric: true })`,
      context,
    );
  run(11);
  const recreateActivity = () => {
    runInContext('RN$stopSurface(11)', context);
    run(21);
  };
  return { renderer, webViews, emit, call, recreateActivity };
}
