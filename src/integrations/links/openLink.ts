import { getActionFromState } from '@react-navigation/native';
import { Linking } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { navigationDispatch } from '@/core/navigation/navigation';
import { errorReporter } from '@/platform/errorReporter';

import { APP_LINK } from './dynamicLink';
import { pathConfig } from './linkPaths';
import { readScreenAddress } from './screenAddress';

/**
 * Opens a link outside the app. The phone's system hands links of the app's own scheme back to the
 * running app; a browser knows no such scheme, so there the app opens their screen itself.
 */
export function openLink(link: string): void {
  if (!link) return;
  if (isWeb && link.startsWith(APP_LINK)) {
    openScreen(link.slice(APP_LINK.length));
    return;
  }
  Linking.openURL(link).catch((failure: unknown) => errorReporter.captureException(failure));
}

/** Opens the screen that has this path, if there is one. */
export function openScreen(path: string): void {
  // The browser shows the path as it stands: without a slash it would follow the address of the screen before.
  const state = readScreenAddress(`/${path.replace(/^\/+/, '')}`, pathConfig);
  const action = state && getActionFromState(state, pathConfig);
  if (action) navigationDispatch(action);
}
