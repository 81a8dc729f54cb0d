import * as routes from '@/core/navigation/routeNames';
import type { ScreenName } from '@/core/navigation/routeParams';

/** Routes whose screens are still to be built. The list shrinks with every feature and ends empty. */
export const UNBUILT_ROUTES: readonly ScreenName[] = [];
