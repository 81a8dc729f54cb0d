/*
 * Makes `FlatList` the default export of a module that `import()` can load.
 */
import { FlatList } from 'react-native';

export default FlatList;
