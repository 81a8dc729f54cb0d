/*
 * Draws one card with two lines of text and a picture, sized from the screen width. The wide or
 * the phone layout supplies the proportions and font sizes. The store flag `sellMyCarEnabled`
 * decides how large the picture is and which hosted page a press opens.
 */
import { Image, StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { getHost } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { getSellMyCarParams } from '@/integrations/pages/sellMyCar';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { TypographyBase } from '@/ui/text/Typography';

import { HOT_KEY_GAP, useIsWideScreen } from './hotKeyLayout';
import { openHostedPage } from './openHomeTargets';
import { ShrinkingCard } from './ShrinkingCard';

/** The size of the banner and of its texts. `aspectRatio` is the banner's height divided by its width. */
const PHONE_LAYOUT = { aspectRatio: 0.3125, titleSize: 18, descriptionSize: 12 };
const WIDE_LAYOUT = { aspectRatio: 0.2875, titleSize: 26, descriptionSize: 20 };

/** The banner for people who want to sell their car. */
export function SellMyCarBanner() {
  const isWide = useIsWideScreen();
  const { width } = useScreenSize(true);
  const accessToken = useAppSelector((state) => state.auth.accessToken);
  // The optional chaining gives undefined while `home` or `hotKey` is missing from the store. That
  // counts as switched off, so the banner then behaves as if the server had disabled the sale.
  const isSellingEnabled = useAppSelector((state) => state.orvik.variable.home?.hotKey?.sellMyCarEnabled);

  // The card's height is its width times `aspectRatio`: a width of 400 gives 400 * 0.3125 = 125 on
  // a phone, and 800 gives 800 * 0.2875 = 230 in the wide layout.
  const { aspectRatio, titleSize, descriptionSize } = isWide ? WIDE_LAYOUT : PHONE_LAYOUT;
  // The flag changes the width on phones only; the wide layout uses 180 in both cases.
  const phonePictureWidth = isSellingEnabled ? 134 : 94;
  const pictureWidth = isWide ? 180 : phonePictureWidth;
  // Height divided by width, as in the layouts above. On a phone the picture is about 134 * 0.6666
  // = 89 high with the flag, and 94 * 0.6914 = 65 without it.
  const pictureAspectRatio = isSellingEnabled ? 0.6666 : 0.6914;

  // `ShrinkingCard` calls this after its animation, 200 ms after the press, so both the log entry
  // and the page come with that delay.
  function openBannerPage(): void {
    if (isSellingEnabled) {
      logAction('home_banner_click', '내차팔기');
      openHostedPage(getSellMyCarParams());
      return;
    }
    // The server can switch off the sale of cars. Then the banner opens a page about help for owners of flooded cars.
    logAction('home_banner_click', '침수차 지원금 받기');
    const url = `${getHost()}/ads/flood-car-request?isInApp=${!isWeb}&token=${accessToken}`;
    openHostedPage({ title: '카브린 침수차 지원금', url });
  }

  return (
    <ShrinkingCard style={[styles.card, { width, height: width * aspectRatio }]} onPress={openBannerPage}>
      <View style={styles.row}>
        <View style={styles.texts}>
          <TypographyBase isBold style={{ fontSize: titleSize }}>
            최고가로 내차팔기
          </TypographyBase>
          <TypographyBase color={Colors.base.grey600} style={{ fontSize: descriptionSize }}>
            부당감가 없이 안전하게 팔기
          </TypographyBase>
        </View>
        <Image
          alt=""
          source={require('@/Assets/Images/Hotkey/sell_my_car_banner.png')}
          resizeMode="contain"
          style={{ width: pictureWidth, height: pictureWidth * pictureAspectRatio }}
        />
      </View>
    </ShrinkingCard>
  );
}

const styles = StyleSheet.create({
  card: { alignSelf: 'center', marginTop: HOT_KEY_GAP },
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', paddingLeft: 19, paddingRight: 12 },
  texts: { flex: 1, gap: 4 },
});
