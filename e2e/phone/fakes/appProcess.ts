import { readFileSync } from 'node:fs';
import { constants, createContext, runInContext, Script } from 'node:vm';

import { createAnimatedModule } from './animations';
import type { Clock } from './clock';
import type { Device, Emit, LaunchCause, NativeModule, NativeModules, System } from './device';
import { createExpoGlobal, createExpoModules } from './expoModules';
import { createNetworkingModule, type Network } from './network';
import { Renderer } from './renderer';
import { createSdkModules } from './sdkModules';
import { createSystemModules } from './systemModules';
import { WebViews } from './webView';
import { getPhoneScriptPath } from '../../../scripts/build';

type Callback = (...args: unknown[]) => void;
type CallableModule = Record<string, Callback>;

// Runs the app's release script for Android or iOS in Node. The script normally runs on a phone, and calls native modules
// there. Here it gets fakes of these modules.

/** One run of the app, from its launch until the system ends it. */
export type AppProcess = {
  renderer: Renderer;
  webViews: WebViews;
  emit: Emit;
  recreateActivity(): void;
  /** Calls a function of the app's JavaScript, as the native side does. */
  call(module: string, method: string, ...args: unknown[]): void;
};

/** Native modules that libraries look for, but don't need. Some of them don't exist in a release build either. */
const MISSING_MODULES =
  /^(BlobModule|EXDevLauncher|Expo(Go|Updates|Observe|AppMetrics|ModulesCore)|ExponentConstants|PlatformLocalStorage|RNC_Async.*|NativeUnimoduleProxy|UIManager)$/;

/** All feature flags are undefined here, so React Native uses its default for each. */
const DEFAULT_FLAGS = new Proxy({}, { get: () => () => undefined });

/** Functions that Node has, but not Hermes, the JavaScript engine on phones. The app must work without them. */
const NOT_IN_HERMES = [
  'Array.prototype.toSorted',
  'Intl.ListFormat',
  'Intl.PluralRules',
  'Intl.RelativeTimeFormat',
  'Intl.Segmenter',
];

/**
 * Runs before the app's script. It removes the functions that Hermes lacks, and lets `Date` read the phone's own clock.
 */
const SETUP_SCRIPT = `
${NOT_IN_HERMES.map((name) => `delete ${name};`).join('\n')}
Date = new Proxy(Date, {
  construct: (target, args, type) => Reflect.construct(target, args.length ? args : [phoneTime()], type),
});
Date.now = phoneTime;`;

const scripts: Partial<Record<System, Script>> = {};

/** Reads and compiles the app's script for a system. All phones of a test file share the result. */
function loadAppScript(system: System): Script {
  const filename = getPhoneScriptPath(system);
  return (scripts[system] ??= new Script(readFileSync(filename, 'utf8'), { filename }));
}

/**
 * Wraps a fake native module, so that `device.calls` lists all calls of its methods. If the fake lacks a method, the method
 * does nothing and resolves with null.
 */
function recordCalls(device: Device, module: string, fake: NativeModule): NativeModule {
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

/**
 * Returns the object in which the app looks up native modules by name. It creates each module when the app first uses it.
 * `changes` are methods of the test that replace those of the fakes.
 */
function createModuleRegistry(device: Device, fakes: NativeModules, changes: NativeModules) {
  const createdModules: NativeModules = { NativeReactNativeFeatureFlagsCxx: DEFAULT_FLAGS };
  const getModule = (name: string) => {
    createdModules[name] ??= recordCalls(device, name, { ...fakes[name], ...changes[name] });
    return createdModules[name];
  };
  return new Proxy(createdModules, {
    get: (_target, name) =>
      typeof name !== 'string' || MISSING_MODULES.test(name) ? undefined : getModule(name),
  });
}

/** Returns the timer functions for the app. They run with the phone's own clock. */
function createTimers(clock: Clock) {
  const start = clock.now;
  const sinceStart = () => clock.now - start;
  const cancel = (id?: number) => clock.cancel(id);
  // Ignore what a callback returns. If that is a promise, the clock would wait for it.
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

/** The native module for `performance`. After a reload of the script, it no longer has the times of the app's start. */
function createPerformanceModule(clock: Clock, { isReload }: LaunchCause): NativeModule {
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

/** Launches the app. Its script runs in a JavaScript context that has only the global variables that exist on phones. */
export function startApp(
  device: Device,
  network: Network,
  cause: LaunchCause,
  changes: NativeModules,
): AppProcess {
  const callables: Record<string, () => CallableModule> = {};
  const call: AppProcess['call'] = (module, method, ...args) => callables[module]!()[method]!(...args);
  const emit: Emit = (event, payload) => {
    renderer.keyboard.handleEvent(event, payload);
    call('RCTDeviceEventEmitter', 'emit', event, payload);
  };
  const renderer = new Renderer(device, emit);
  const webViews = new WebViews(device, renderer, network, call);
  const animated = createAnimatedModule(device, emit, renderer.animated);
  const fakes = {
    ...createSystemModules(device, cause, emit),
    ...createSdkModules(device, cause, emit),
    Networking: createNetworkingModule(device, network, emit),
    RNCWebViewModule: webViews.module,
    NativeAnimatedModule: animated,
    NativeAnimatedTurboModule: animated,
    NativeDOMCxx: renderer.dom,
    NativePerformanceCxx: createPerformanceModule(device.clock, cause),
  };

  const context = Object.assign(createContext(constants.DONT_CONTEXTIFY), createTimers(device.clock), {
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
    nativeModuleProxy: createModuleRegistry(device, fakes, changes),
    nativeLoggingHook: (message: string) => process.env.PHONE_LOG && console.log(message),
    expo: {
      ...createExpoGlobal(),
      modules: createModuleRegistry(device, createExpoModules(device), changes),
    },
    HermesInternal: {
      hasPromise: () => true,
      // React Native doesn't need to report unhandled rejections. Node's test runner fails the test if there is one.
      enablePromiseRejectionTracker: () => undefined,
      getRuntimeProperties: () => ({}),
    },
    atob,
    btoa,
    TextEncoder,
  });
  runInContext(SETUP_SCRIPT, context);
  loadAppScript(device.system).runInContext(context);
  const renderApp = (rootTag: number) =>
    runInContext(
      `RN$AppRegistry.runApplication('main', { rootTag: ${rootTag}, initialProps: {}, fabric: true })`,
      context,
    );
  renderApp(11);
  const recreateActivity = () => {
    runInContext('RN$stopSurface(11)', context);
    renderApp(21);
  };
  return { renderer, webViews, emit, call, recreateActivity };
}
