/*
 * Draws the ads of one placement as a row of pages that the user swipes or that `useAutoplay`
 * moves. The ads and their sizes come from `state.ads`, which `useLoadAds` fills unless the parent
 * takes care of the load. Until both the sizes from the main server and the ads from the network
 * are in the store, nothing is drawn. A tap goes through `openAd`, which navigates first and then
 * logs the tap, except for review ads.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useAppSelector } from '@/core/state/store';
import { device } from '@/platform/device';
import { EventButton } from '@/ui/buttons/EventButton';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { CachedImage } from '@/ui/pictures/images';

import { navigateToBanner } from './navigateToBanner';
import { slicingAdsHeightSize, slicingAdsTitle } from './slicingAds';
import type { AdItem, PlacementKey } from './types';
import { useAutoplay } from './useAutoplay';
import { useLoadAds } from './useLoadAds';

type Props = {
  target: PlacementKey;
  locationPage?: string | null;
  locationTag1?: string | null;
  locationTag2?: string | null;
  idCarBrand?: string | number | null;
  option?: string | null;
  /** True if the parent component loads the ads. By default this component loads them. */
  isNotNeededPatch?: boolean;
  isAutoplay?: boolean;
  /** Seconds from one ad to the next, with `isAutoplay`. */
  speed?: number;
  isPadding?: boolean;
  isMargin?: boolean;
  borderRadius?: number;
  bannerFrom?: string | null;
  /** By default the ads have the height that the server returns for the placement. */
  height?: number;
};

/** Shows all ads of a placement in a horizontal list, one at a time. */
export function AdBannerCarousel({
  target,
  locationPage = null,
  locationTag1 = null,
  locationTag2 = null,
  idCarBrand = null,
  option = null,
  isNotNeededPatch = false,
  isAutoplay = false,
  speed = 5,
  isPadding = false,
  isMargin = false,
  borderRadius = 0,
  bannerFrom = null,
  height,
}: Props) {
  const navigation = useNavigation();
  const { adsData, adsMeasureData } = useAppSelector((state) => state.ads[target]);
  const location = { locationPage, locationTag1, locationTag2, idCarBrand, option };
  // A hook has to be called in every render, so a parent that loads the ads itself is handled by
  // passing null and not by skipping the call.
  useLoadAds(isNotNeededPatch ? null : { key: target, version: device.osVersion, ...location });
  // The first render needs a width before the layout is known: in a window 390 wide with padding
  // that is 390 - 40 = 350, for 20 on each side. `onLayout` then stores the measured width. The
  // pages must be as wide as the list, or `pagingEnabled` would stop between two ads.
  const [width, setWidth] = useState(useScreenSize().width - (isPadding ? 40 : 0));
  const autoplay = useAutoplay({
    pageCount: isAutoplay ? (adsData?.length ?? 0) : 0,
    pageWidth: width,
    secondsPerPage: speed,
  });

  // This return has to stay below the hooks, so that each render calls the same ones. An empty
  // list counts as not loaded.
  if (!adsMeasureData?.length || !adsData?.[0]?.shape_info) return null;

  /** Opens what the tapped ad links to, and logs the tap. */
  function openAd({ title, link }: AdItem): void {
    const shortTitle = slicingAdsTitle(title);
    navigateToBanner(navigation, shortTitle, link, bannerFrom);
    // The whole title is searched, including the part that `slicingAdsTitle` cuts off.
    const isReviewAd = title.includes('리뷰');
    if (isReviewAd) return; // Taps on these ads are not logged.
    // For '이벤트_커뮤니티', the community logs the whole title, and other places log '이벤트'.
    const loggedTitle = bannerFrom === 'community' ? title : shortTitle;
    sendLogEvent({ braze: 'view_ads' }, { braze: { from: bannerFrom, title: loggedTitle } });
  }

  // A height from the parent wins. Otherwise the size of the placement is scaled to the window:
  // '360*186' gives 372 in a window 720 wide.
  const adHeight = height ?? slicingAdsHeightSize(adsMeasureData[0]?.size);
  return (
    <View style={[isPadding && styles.padding, isMargin && styles.margin]}>
      <ScrollView
        {...autoplay}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        style={{ height: adHeight }}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      >
        {adsData.map((ad, index) => (
          <EventButton
            key={index}
            accessibilityLabel={slicingAdsTitle(ad.title)}
            activeOpacity={1}
            style={{ width, height: adHeight }}
            onPress={() => openAd(ad)}
          >
            <CachedImage source={{ uri: ad.shape_info }} style={[styles.picture, { borderRadius }]} />
          </EventButton>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  padding: { paddingHorizontal: 20 },
  margin: { marginTop: 30 },
  picture: { width: '100%', height: '100%' },
});
