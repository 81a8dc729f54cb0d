import './src/platform/multiTouch'; // Before React Native has read its flags.
import { registerRootComponent } from 'expo';

import './src/shell/preloadHome';
import { Root } from './src/shell/App';
import { prepareSdksAtLoad } from './src/shell/startUp';

prepareSdksAtLoad();
registerRootComponent(Root);
