import { lazyScreen } from '@/ui/screens/lazyScreen';

/** `FlatList` has 14 KB. As a script of its own it is loaded once, and not again with every screen that uses it. */
export const VirtualList = lazyScreen(() => import('./flatListScript'));
