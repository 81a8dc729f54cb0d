import axios from 'axios';

import { getCurrentEnv, urls, type ServerEnvironment } from '@/core/config/environment';

import type { BuyRequestInfo, BuyRequestPrepare } from './types';

/** The calculator service gets neither the app's headers nor a token. */
export const calculatorClient = axios.create({ baseURL: urls.common, timeout: 10000 });

/** What the calculator and the consultation service call an environment. */
export const serverNameOf = (environment: ServerEnvironment) => (environment === 'pro' ? 'pro' : 'test');

/** The terms and the monthly payment of each way to finance a grade. */
export const fetchEstimateCaculatorDurationData = async (
  body: Omit<BuyRequestPrepare, 'server' | 'user_type'>,
) =>
  calculatorClient.post<{ infos?: BuyRequestInfo[] }>('compatible-multiple-buy-request-prepare', {
    ...body,
    server: serverNameOf(await getCurrentEnv()),
    user_type: 0,
  } satisfies BuyRequestPrepare);
