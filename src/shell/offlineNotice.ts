import { Image, type ImageURISource } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { afterFirstScreen } from '@/platform/afterFirstScreen';

const { uri: picture } = require('@/Assets/Images/Error/error_timeout.png') as ImageURISource;

/**
 * Downloads the notice that hosted pages show while the device is offline: the script of their screen, and a picture.
 * In a browser this has to happen while the device is still online. On phones both are part of the app.
 */
export function fetchOfflineNotice(): void {
  if (!isWeb || !picture) return;
  afterFirstScreen(() => {
    Promise.all([Image.prefetch(picture), import('@/integrations/pages/WebScreen')]).catch(() => undefined);
  });
}
