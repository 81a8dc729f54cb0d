import { isWeb } from '@/core/config/platformFlags';

import { HomeScreen } from './homeScreen';

// Most visits begin at the home. So this starts to download the home's script before the rest of the app's code runs.
if (isWeb && /^\/(home|splash)?$/.test(location.pathname)) void HomeScreen.preload();
