import { lazyScreen } from '@/ui/screens/lazyScreen';

/** `FlatList` has a script of its own, which the browser loads when a screen first needs it. */
export const VirtualList = lazyScreen(() => import('./flatListScript'));
