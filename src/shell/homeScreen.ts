import { lazyScreen } from '@/ui/screens/lazyScreen';

/**
 * The home. This is not declared with the other screens, so that `preloadHome.ts` can load the home's script without
 * them.
 */
export const HomeScreen = lazyScreen(() => import('@/home/screen/RecommendTabContainer'));
