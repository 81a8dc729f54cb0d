import './src/platform/multiTouch'; // This sets a feature flag, so it must run before React Native reads the flags.
import { registerRootComponent } from 'expo';

import './src/shell/preloadHome';
import { Root } from './src/shell/App';
import { prepareSdksAtLoad } from './src/shell/startUp';

prepareSdksAtLoad();
registerRootComponent(Root);
