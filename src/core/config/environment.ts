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

/** Fixed production addresses. They do not follow the environment. */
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

/** The environment in memory: "pro" until the stored one has been restored at start. */
export const getEnv = () => environment;

/** The stored environment, which survives restarts. */
export async function getCurrentEnv(): Promise<ServerEnvironment> {
  return (await storage.getItem(CURRENT_ENV)) === 'dev' ? 'dev' : 'pro';
}

/** Switches both copies to the given environment, or to the other one when none is given. */
export async function toggleEnv(next?: ServerEnvironment): Promise<ServerEnvironment> {
  environment = next || (environment === 'pro' ? 'dev' : 'pro');
  const chosen = environment;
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
/** A bare host name: its callers put the scheme in front. */
export const getKavrinServiceHost = () => settings.serviceHost;
