import { lazyScreen } from '@/ui/screens/lazyScreen';

/** `FlatList` has 14 KB. It has its own script, which is loaded once, and not again with every screen that uses it. */
export const VirtualList = lazyScreen(() => import('./flatListScript'));
