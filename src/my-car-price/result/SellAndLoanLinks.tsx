/*
 * Shows two link rows and, below a divider, a picture banner. The first row and the banner open a
 * page of the app's own host on the `WEB` screen, through `openHostedPage`. The loan row hands a
 * prepared address to `openExternalLink` instead. Presses go through `EventButton`, to which
 * `LinkRow` passes on `events` and `onPress` unchanged.
 */
import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { addQueryParams } from '@/core/api/urlParts';
import { getHost } from '@/core/config/environment';
import { settings } from '@/core/config/settings';
import { navigate } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { openExternalLink } from '@/integrations/pages/openOutside';
import { EventButton, type EventButtonProps } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { NARROWEST_PHONE, stacked, useIsNarrow, useShrinkToFit } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { RemoteIcon } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { click_events } from '../eventDescriptors';

/**
 * Shared by the local image and the remote icon, so that the texts of both rows start at the same
 * distance from the left.
 */
const PICTURE_SIZE = 46;

/**
 * Built once, when this module loads, so a later change of `settings` would not reach it.
 */
const LOAN_PAGE = addQueryParams(settings.myCarPrice.loanPage, {
  comp: settings.myCarPrice.loanPartnerCode,
  utm_source: 'kavrin-da',
  utm_medium: 'cpc',
  utm_contents: 'car_single',
  utm_campaign: '카브린-카브린_내차시세결과',
  utm_term: '내차시세결과페이지_하단배너',
});

/**
 * The host is read at each press, not when the module loads. `path` is appended without a
 * separator, so callers pass it with a leading slash, such as "/sell-my-car".
 */
const openHostedPage = (title: string, path: string) =>
  navigate(WEB, { title, url: getHost() + path, from: 'myCarPrice' });

/** Links to offers of partners: for selling the car, for a loan on it, and for renting a new one. */
export function SellAndLoanLinks() {
  // Only the height of the banner picture depends on this width: a screen 400 wide gives a height
  // of 80. The lower bound stops the picture from getting flatter once the window is narrower than
  // `NARROWEST_PHONE`.
  const width = Math.max(useScreenSize().width, NARROWEST_PHONE);

  // `useShrinkToFit` is a hook, though it is called within the JSX. If the banner is ever shown
  // conditionally, move that call up to the other hook, because hooks must run in the same order
  // on every render.
  return (
    <View>
      <View style={styles.rows}>
        <LinkRow
          picture={
            <Image source={require('@/Assets/Images/Hotkey/sell_my_car.png')} style={styles.picture} />
          }
          lead="최고 시세 확인하고"
          title="최고가로 내 차 팔기"
          events={[click_events['mycarPriceResultSellClick최고가로 내차 팔기 버튼']]}
          onPress={() => openHostedPage('내 차 팔기', '/sell-my-car')}
        />
        <LinkRow
          picture={<RemoteIcon name="lone" size={PICTURE_SIZE} />}
          mark={<Icon name="link" size={14} color={Colors.base.grey500} />}
          lead="급하게 대출이 필요할 때는"
          title="내 차로 대출받기"
          onPress={() => openExternalLink(LOAN_PAGE)}
        />
      </View>
      <SectionDivider height={10} />
      <EventButton
        events={[click_events['mycarPriceResultReceiveloanClick내 차로 대출받기 버튼']]}
        style={[styles.banner, useShrinkToFit()]}
        onPress={() => openHostedPage('빠른렌트/견적', '/ads/hyundai-capital')}
      >
        <Image
          source={require('@/Assets/Images/Estimate/hyundai_capital_banner.png')}
          resizeMode="contain"
          style={{ width: '100%', height: width * 0.2 }}
        />
        <View style={styles.bannerTexts}>
          <Typography.L12 color={Colors.blue.blue_10}>현대캐피탈</Typography.L12>
          <Typography.L16 isBold color={Colors.base.white}>
            빠른렌트/견적
          </Typography.L16>
        </View>
      </EventButton>
    </View>
  );
}

/**
 * The two picked props keep the types of `EventButton`, and `LinkRow` collects them in `button`. A
 * prop added here but not destructured there would also reach the button.
 */
type RowProps = Pick<EventButtonProps, 'events' | 'onPress'> & {
  picture: ReactNode;
  /** A small icon before `lead`. */
  mark?: ReactNode;
  /** The small text above the title. */
  lead: string;
  title: string;
};

/** A link with a picture, a title, and a small text above the title. */
function LinkRow({ picture, mark, lead, title, ...button }: RowProps) {
  const isNarrow = useIsNarrow();
  // On a narrow screen the row gets the `stacked` style, the texts lose `flex: 1` and the arrow is
  // left out. `style` comes after the spread, so nothing in `button` can replace it.
  return (
    <EventButton {...button} style={[styles.row, isNarrow && stacked]}>
      {picture}
      <View style={!isNarrow && styles.texts}>
        <View style={styles.lead}>
          {mark}
          <Typography.L12 color={Colors.base.grey600}>{lead}</Typography.L12>
        </View>
        <Typography.L16 isBold>{title}</Typography.L16>
      </View>
      {!isNarrow && <Icon name="arrow_right" size={20} color={Colors.base.grey350} />}
    </EventButton>
  );
}

/**
 * `bannerTexts` lies over the picture. With `top` and `bottom` at 0 it is as high as the banner,
 * which is what lets `justifyContent` centre the texts vertically.
 */
const styles = StyleSheet.create({
  rows: { paddingHorizontal: 20, paddingBottom: 18 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 14, paddingVertical: 12 },
  picture: { width: PICTURE_SIZE, height: PICTURE_SIZE },
  texts: { flex: 1, gap: 4 },
  lead: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  banner: { marginTop: 30, marginHorizontal: 20 },
  bannerTexts: { position: 'absolute', top: 0, bottom: 0, left: '6%', justifyContent: 'center', gap: 2 },
});
