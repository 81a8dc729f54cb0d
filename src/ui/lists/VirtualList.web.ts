import { lazyScreen } from '@/ui/screens/lazyScreen';

/** The code of `FlatList` has 14 KB. In a script of its own, it is loaded only once for all screens that use it. */
export const VirtualList = lazyScreen(() => import('./flatListScript'));
