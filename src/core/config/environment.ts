import { storage } from '@/core/state/storage';

import { settings } from './settings';

export type ServerEnvironment = 'pro' | 'dev';

export const serverEnvData = settings.mainServer;
export const newServerEnvData = settings.newServer;
export const orvikServerEnvData = settings.deviceServer;
export const autoCompleteEnvData = {
  pro: settings.autocompleteServer,
  dev: settings.autocompleteServer,
};
export const llServerEnvData = settings.consultationServer;
export const MOBILE_WEB_URL = settings.mobileWeb;

/** The production servers, also while the app uses the development environment. */
export const urls = {
  server: serverEnvData.pro,
  newServer: newServerEnvData.pro,
  orvikServer: orvikServerEnvData.pro,
  autoCompleteServer: autoCompleteEnvData.pro,
  ll: llServerEnvData,
  common: settings.calculatorServer,
  lambda: settings.serverlessEndpoint,
} as const;

const CURRENT_ENV = 'currentEnv';
let environment: ServerEnvironment = 'pro';

/** Returns the environment in memory. After a start, this is "pro" until the app has read the stored environment. */
export const getEnv = () => environment;

/** Reads the environment that is stored on the device. */
export async function getCurrentEnv(): Promise<ServerEnvironment> {
  return (await storage.getItem(CURRENT_ENV)) === 'dev' ? 'dev' : 'pro';
}

/** Changes the environment and stores it on the device. Without an argument, "pro" becomes "dev" and vice versa. */
export async function toggleEnv(next?: ServerEnvironment): Promise<ServerEnvironment> {
  const otherEnvironment = environment === 'pro' ? 'dev' : 'pro';
  const chosen = next || otherEnvironment;
  environment = chosen;
  await storage.setItem(CURRENT_ENV, chosen);
  return chosen;
}

export const getServerURL = () => serverEnvData[environment];
export const getNewServerURL = () => newServerEnvData[environment];
export const getOrvikServerURL = () => orvikServerEnvData[environment];

export const getHost = () => settings.webHost[environment];
export const getCarDetailHost = () => `${getHost()}/car-detail`;
export const getVideoReviewDetailHost = () => {
  const address = `${getHost()}/video-review`;
  return environment === 'dev' ? address.replace(/^https:/, 'http:') : address;
};
/** Only the host name, without "https://". */
export const getKavrinServiceHost = () => settings.serviceHost;
