import { lazyScreen } from '@/ui/screens/lazyScreen';

/** `FlatList` weighs 14 KB. In a script of its own it is fetched once, and not again with every screen. */
export const VirtualList = lazyScreen(() => import('./flatListScript'));
