import { isWeb } from '@/core/config/platformFlags';

import { HomeScreen } from './homeScreen';

// Most visits begin at the home. Its script is on its way before the rest of the app is even evaluated.
if (isWeb && /^\/(home|splash)?$/.test(location.pathname)) void HomeScreen.preload();
