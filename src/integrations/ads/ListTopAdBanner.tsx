import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

import { AdBannerCarousel } from './AdBannerCarousel';
import type { PlacementKey } from './types';

const HEIGHT = 72;

/** The strip on top of a list, whose screen loads the placement. */
export function ListTopAdBanner({ target, bannerFrom }: { target: PlacementKey; bannerFrom: string }) {
  if (isWeb) return null;
  return (
    <View style={styles.strip}>
      <AdBannerCarousel target={target} bannerFrom={bannerFrom} height={HEIGHT} isNotNeededPatch isAutoplay />
    </View>
  );
}

const styles = StyleSheet.create({ strip: { height: HEIGHT } });
