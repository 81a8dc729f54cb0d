import { lazyScreen } from '@/ui/screens/lazyScreen';

/**
 * Declared in a file of its own, so that `preloadHome.ts` can load its script before the other screens are declared.
 */
export const HomeScreen = lazyScreen(() => import('@/home/screen/RecommendTabContainer'));
