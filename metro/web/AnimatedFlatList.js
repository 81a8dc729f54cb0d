import { leftOut } from './leftOut';

export default leftOut('Animated.FlatList');
