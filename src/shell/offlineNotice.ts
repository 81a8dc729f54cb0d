import { Image, type ImageURISource } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { afterFirstScreen } from '@/platform/afterFirstScreen';

const { uri: picture } = require('@/Assets/Images/Error/error_timeout.png') as ImageURISource;

/**
 * When the device is offline, `WebScreen` shows a notice with a picture instead of a hosted page. In a browser, the
 * script of that screen and the picture have to be downloaded in advance, while the device is still online.
 */
export function preloadOfflineNotice(): void {
  if (!isWeb || !picture) return;
  afterFirstScreen(() => {
    Promise.all([Image.prefetch(picture), import('@/integrations/pages/WebScreen')]).catch(() => undefined);
  });
}
