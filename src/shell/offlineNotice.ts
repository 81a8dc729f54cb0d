import { Image, type ImageURISource } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { afterFirstScreen } from '@/platform/afterFirstScreen';

const { uri: picture } = require('@/Assets/Images/Error/error_timeout.png') as ImageURISource;

/**
 * Without a connection, the screens with hosted pages show a notice with a picture. In a browser, this downloads
 * both in advance, while the device is still online.
 */
export function preloadOfflineNotice(): void {
  if (!isWeb || !picture) return;
  afterFirstScreen(() => {
    Promise.all([Image.prefetch(picture), import('@/integrations/pages/WebScreen')]).catch(() => undefined);
  });
}
