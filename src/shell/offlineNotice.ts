import { Image, type ImageURISource } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { afterFirstScreen } from '@/platform/afterFirstScreen';

const { uri: picture } = require('@/Assets/Images/Error/error_timeout.png') as ImageURISource;

/**
 * While the device is offline, screens with hosted pages show a notice with a picture. In a browser, this downloads the
 * screen's script and the picture in advance, while the device is still online. On phones both are part of the app.
 */
export function preloadOfflineNotice(): void {
  if (!isWeb || !picture) return;
  afterFirstScreen(() => {
    Promise.all([Image.prefetch(picture), import('@/integrations/pages/WebScreen')]).catch(() => undefined);
  });
}
