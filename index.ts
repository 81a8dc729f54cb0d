import { registerRootComponent } from 'expo';

import { Root } from './src/shell/App';
import { prepareAtLoad } from './src/shell/startUp';

prepareAtLoad();
registerRootComponent(Root);
