import { getHost } from '@/core/config/environment';

/** Parameters with which the route `Web` shows the hosted page for selling a car. */
export const getSellMyCarParams = () => ({ title: '내차팔기', url: `${getHost()}/sell-my-car` });
