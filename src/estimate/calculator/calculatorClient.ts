import axios from 'axios';

import { getCurrentEnv, urls, type ServerEnvironment } from '@/core/config/environment';

import type { BuyRequestInfo, BuyRequestPrepare } from './types';

/** The client for the calculator service. Its requests have neither the app's common headers nor a token. */
export const calculatorClient = axios.create({ baseURL: urls.common, timeout: 10000 });

/** Returns the name that the calculator and the consultation service use for the environment. */
export const getServerName = (environment: ServerEnvironment) => (environment === 'pro' ? 'pro' : 'test');

/** Fetches how a car can be financed: the possible durations and the monthly payment of each buy type. */
export const fetchEstimateCaculatorDurationData = async (
  body: Omit<BuyRequestPrepare, 'server' | 'user_type'>,
) =>
  calculatorClient.post<{ infos?: BuyRequestInfo[] }>('compatible-multiple-buy-request-prepare', {
    ...body,
    server: getServerName(await getCurrentEnv()),
    user_type: 0,
  } satisfies BuyRequestPrepare);
