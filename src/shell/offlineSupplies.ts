import { Image, type ImageURISource } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { afterFirstScreen } from '@/platform/afterFirstScreen';

const { uri: picture } = require('@/Assets/Images/Error/error_timeout.png') as ImageURISource;

/**
 * The screen of hosted pages has a notice for a lost network, with a picture. A browser must fetch both
 * while there still is a network; on phones they are part of the app.
 */
export function fetchOfflineSupplies(): void {
  if (!isWeb || !picture) return;
  afterFirstScreen(() => {
    Promise.all([Image.prefetch(picture), import('@/integrations/pages/WebScreen')]).catch(() => undefined);
  });
}
