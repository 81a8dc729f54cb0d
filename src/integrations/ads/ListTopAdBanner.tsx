import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

import { AdBannerCarousel } from './AdBannerCarousel';
import type { PlacementKey } from './types';

const HEIGHT = 72;

/** Shows ads above a list. The screen has to load them with `useLoadAds`. In browsers it shows nothing. */
export function ListTopAdBanner({ target, bannerFrom }: { target: PlacementKey; bannerFrom: string }) {
  if (isWeb) return null;
  return (
    <View style={styles.strip}>
      <AdBannerCarousel target={target} bannerFrom={bannerFrom} height={HEIGHT} isNotNeededPatch isAutoplay />
    </View>
  );
}

const styles = StyleSheet.create({ strip: { height: HEIGHT } });
