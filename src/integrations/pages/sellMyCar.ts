import { getHost } from '@/core/config/environment';

/** What route Web is given to show the page on which members sell their car. */
export const getSellMyCarParams = () => ({ title: '내차팔기', url: `${getHost()}/sell-my-car` });
