import { useNavigation } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { useIsFirstInPopupQueue } from '@/integrations/messages/useIsFirstInPopupQueue';
import { device } from '@/platform/device';
import { EventButton } from '@/ui/buttons/EventButton';
import { ModalLayer } from '@/ui/modals/ModalLayer';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { isPostLink, navigateToBanner } from './navigateToBanner';
import { slicingAdsTitle } from './slicingAds';
import type { PlacementKey } from './types';
import { useLoadAds } from './useLoadAds';

type Props = {
  target: PlacementKey;
  locationPage: string;
  locationTag1: string;
  isShow?: boolean;
  /** How dark the screen behind the popup is, from 0 to 1. */
  opacity?: number;
  /** Called after a tap on the ad. */
  handleClose: () => void;
  /** Called by the close button and by Android's back key. */
  handleStopViewPress: () => void;
  /** Called by the button that hides the popup for today. */
  handleStopViewTodayPress: () => void;
};

/** Shows the first ad of a placement in a popup, after the start of the app. */
export function EntryAdPopup({
  target,
  locationPage,
  locationTag1,
  isShow = false,
  opacity = 0.5,
  handleClose,
  handleStopViewPress,
  handleStopViewTodayPress,
}: Props) {
  const navigation = useNavigation();
  const { adsData, adsMeasureData } = useAppSelector((state) => state.ads[target]);
  // The ad network has no ads for browsers. So in a browser, the app pretends to run on an iPhone with this version.
  const version = isWeb ? '15.0' : device.osVersion;
  useLoadAds({ key: target, locationPage, locationTag1, version });

  const ad = adsMeasureData && adsData?.[0];
  // In browsers, only ads that link to a post are shown.
  const canShow = !!ad?.shape_info && (!isWeb || isPostLink(ad.link));
  // If the user opens another screen before the ad appears, the ad waits until the user returns to this screen.
  const isFocused = useIsScreenFocused();
  const isVisible = useIsFirstInPopupQueue(isShow && canShow && isFocused);
  if (!ad || !canShow) return null;
  const { link } = ad;
  const title = slicingAdsTitle(ad.title);

  function openAd(): void {
    navigateToBanner(navigation, title, link, 'home');
    handleClose();
    sendLogEvent({ braze: 'view_ads' }, { braze: { from: 'splash', title } });
  }

  return (
    <ModalLayer
      isShow={isVisible}
      opacity={opacity}
      animation="fade"
      onRequestClose={handleStopViewPress}
      accessibilityLabel={title}
    >
      <View style={styles.box}>
        <EventButton accessibilityLabel={title} activeOpacity={1} style={styles.image} onPress={openAd}>
          <CachedImage source={{ uri: ad.shape_info }} style={styles.picture} resizeMode="cover" />
        </EventButton>
        <View style={styles.buttons}>
          <EventButton style={styles.button} onPress={handleStopViewTodayPress}>
            <Typography.L12 color={Colors.base.white}>그만 보기</Typography.L12>
          </EventButton>
          <EventButton style={styles.button} onPress={handleStopViewPress}>
            <Typography.L12 color={Colors.base.white}>닫기</Typography.L12>
          </EventButton>
        </View>
      </View>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  // In a low window the picture shrinks, so that the buttons stay visible.
  box: { width: 288, maxHeight: '100%', overflow: 'hidden', borderRadius: 4 },
  image: { height: 460, flexShrink: 1 },
  picture: { width: '100%', height: '100%' },
  // Without a background, the texts of the dimmed screen would be visible behind those of the buttons.
  buttons: { flexDirection: 'row', backgroundColor: Colors.base.grey900 },
  button: { flex: 1, height: 48, alignItems: 'center', justifyContent: 'center' },
});
