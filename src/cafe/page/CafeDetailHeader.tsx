/*
 * Draws the bar at the top of a cafe's page. The parent decides from the scroll position whether
 * the title is visible, and the bar turns that flag into a fade. Search, share and the menu form a
 * group of their own, which exists only with a cafe id and holds the open state of the menu sheet.
 */
import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { MOBILE_WEB_URL } from '@/core/config/environment';
import { navigate, openLogin } from '@/core/navigation/navigation';
import { CAFE, COMMUNITY_SEARCH } from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors } from '@/core/theme';
import { useConditionalFade } from '@/posts/lists/useConditionalFade';
import { SEARCH_MODE } from '@/posts/searchMode';
import { BackButton } from '@/ui/buttons/BackButton';
import { EventButton, type EventButtonProps } from '@/ui/buttons/EventButton';
import { useGoBack } from '@/ui/headers/useGoBack';
import { Icon, type IconProps } from '@/ui/icons/Icon';
import { onShare } from '@/ui/share/share';
import { Typography } from '@/ui/text/Typography';

import { CafeMoreSheet } from './CafeMoreSheet';
import { createCafeClickEvents } from '../cafeEvents';
import type { CafeInfo } from '../types';

type Props = {
  /** True if the header shows the name of the cafe. */
  isHeaderTitle: boolean;
  /**
   * Any field may be missing, for example before the record has loaded. That is why the buttons
   * take the id from `forumId` and not from here.
   */
  item: Partial<CafeInfo>;
  /**
   * Undefined if the route has no usable id. The bar then keeps only the back button and the
   * title, because a search or a shared address needs an id.
   */
  forumId?: number;
};

/** The header of a cafe's page. The name of the cafe fades in when `isHeaderTitle` becomes true. */
export function CafeDetailHeader({ isHeaderTitle, item, forumId }: Props) {
  const goBack = useGoBack();
  // The title stays mounted while it is transparent, so its `flex: 1` keeps the buttons at the
  // right edge. Screen readers would still read a transparent text, so `aria-hidden` has to follow
  // the same flag.
  const opacity = useConditionalFade({ condition: isHeaderTitle });
  return (
    <View style={styles.bar}>
      <BackButton
        events={createCafeClickEvents('cafe_detail_back_click', '카페 뒤로가기')}
        style={styles.button}
        onPress={goBack}
      >
        <Icon name="back" color={Colors.base.black} />
      </BackButton>
      <Animated.View aria-hidden={!isHeaderTitle} style={[styles.title, { opacity }]}>
        <Typography.H16 numberOfLines={1}>{item.title}</Typography.H16>
      </Animated.View>
      {forumId !== undefined && <HeaderButtons item={item} forumId={forumId} />}
    </View>
  );
}

/** The buttons that search in the cafe, share it, and open its menu. */
function HeaderButtons({ item, forumId }: { item: Partial<CafeInfo>; forumId: number }) {
  // Guests who press the menu button go to the login, and the sheet stays closed. It doesn't open
  // by itself after the login; they have to press again.
  const isLoggedIn = useIsLoggedIn();
  const [isSheetOpen, setIsSheetOpen] = useState(false);

  function openSearch(): void {
    const params = { mode: SEARCH_MODE.CAFE_CONTENT_LIST, id_forum: forumId, from: 'forum' };
    navigate(CAFE, { screen: COMMUNITY_SEARCH, params });
  }

  return (
    <>
      <BarButton
        icon="search"
        aria-label="카페에서 검색"
        events={createCafeClickEvents('cafe_detail_srch_button_click', '검색 버튼')}
        onPress={openSearch}
      />
      <BarButton
        icon="share"
        aria-label="공유하기"
        events={createCafeClickEvents('cafe_detail_share_click', '카페 공유하기')}
        onPress={() => void onShare({ url: `${MOBILE_WEB_URL.pro}/forum/${forumId}`, title: item.title })}
      />
      <BarButton
        icon="more"
        aria-label="더보기"
        events={createCafeClickEvents('cafe_detail_more_click', '더보기 버튼')}
        onPress={() => (isLoggedIn ? setIsSheetOpen(true) : openLogin({ from: 'cafe_detail' }))}
      />
      <CafeMoreSheet
        isShow={isSheetOpen}
        item={item}
        forumId={forumId}
        handleClose={() => setIsSheetOpen(false)}
      />
    </>
  );
}

/**
 * `style` comes after the spread, so it replaces a style from the caller, and the buttons keep the
 * same size.
 */
const BarButton = ({ icon, ...button }: EventButtonProps & { icon: IconProps['name'] }) => (
  <EventButton {...button} style={styles.button}>
    <Icon name={icon} color={Colors.base.black} />
  </EventButton>
);

/**
 * The buttons are as high as the bar, so a press at its very top or bottom still counts. Four
 * buttons, the padding and the margins of the title take 160 + 16 + 8 = 184 points; the title gets
 * the rest and is cut off after one line.
 */
const styles = StyleSheet.create({
  bar: {
    height: 52,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 8,
    backgroundColor: Colors.base.white,
  },
  title: { flex: 1, marginHorizontal: 4 },
  button: { width: 40, height: 52, alignItems: 'center', justifyContent: 'center' },
});
