import { lazyScreen } from '@/ui/screens/lazyScreen';

/** Apart from the other screens, because the splash fetches its script ahead of time. */
export const HomeScreen = lazyScreen(() => import('@/home/screen/RecommendTabContainer'));
