/*
 * Builds a scrolling landing page with usage counts, a few pictures and two buttons that open the
 * consultation form. The scroll offset feeds two things: an animated value that slides the bottom
 * bar in, and a boolean that enables the button in that bar. Both buttons are the same component
 * and share one handler, which navigates and then logs the click. The counts are fetched by the
 * introduction itself, so their arrival doesn't render the pictures again.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import {
  Animated,
  Image,
  StyleSheet,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';

import { getCountsOrEmpty, useFetchConsultingCount } from '@/cars/totals/consultingCount';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { isWeb } from '@/core/config/platformFlags';
import { addComma } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { CONSULTING } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors, colorTheme } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { EventButton, type EventButtonProps } from '@/ui/buttons/EventButton';
import { clipOverflow } from '@/ui/layout/clipped';
import { verticalGradient } from '@/ui/layout/gradient';
import { autoHeight, NARROWEST_PHONE, useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

/**
 * This is the text on the buttons and also the action in the click event, so a new wording changes
 * the analytics data too.
 */
const CALL_TO_ACTION = '구매 상담 신청하기';

const { white, grey100 } = Colors.base;

/** The pictures that explain the service. On a wide screen, the space beside a picture has its `backgroundColor`. */
const PICTURES = [
  {
    name: 'consult_landing_1',
    height: 500,
    backgroundColor: white,
    label: '전국 딜러의 견적을 한 번에 비교해요',
  },
  {
    name: 'consult_landing_2',
    height: 560,
    backgroundColor: grey100,
    label: '상담부터 출고까지 딜러가 함께해요',
  },
  {
    name: 'consult_landing_3',
    height: 560,
    backgroundColor: white,
    label: '할부, 리스, 렌트까지 꼭 맞게 골라 드려요',
  },
];

/**
 * Serves both as the height of the bar and as the distance it is moved down. If the two differed,
 * the bar would stick out at the start or stop short of its place.
 */
const BAR_HEIGHT = 58;
/** While the user scrolls the page from the first to the second offset, a bar with a button slides in at the bottom. */
const BAR_SCROLL_RANGE = { from: 400, to: 460 };

/** Shows how many people have used the service, and invites the user to a purchase consultation. */
export default function IntegratedDataLanding() {
  const { from } = useRouteParams();
  const { width } = useScreenSize();
  // Pictures keep their listed height from the width `NARROWEST_PHONE` upwards and shrink in
  // proportion below it. At 90% of that width, the picture of 500 points is 450 high.
  const pictureScale = Math.min(1, width / NARROWEST_PHONE);
  // The initializer creates one animated value for the life of the screen. A new value per render
  // would lose the scroll position.
  const [scrollOffset] = useState(() => new Animated.Value(0));
  const [isBarShown, setIsBarShown] = useState(false);

  // As an effect event, this reads `from` without making it a dependency, so a changed parameter
  // doesn't log a second view. Without an origin, the event gets an empty object.
  const reportView = useEffectEvent(() =>
    sendLogEvent({ airbridge: 'integrated_data' }, { airbridge: from ? { from } : {} }),
  );
  useEffect(() => reportView(), []);

  // Writes the offset directly into the animated value, so the bar follows the finger without a
  // render per scroll event. The native driver can do this because only a transform depends on the
  // value.
  const onScroll = Animated.event([{ nativeEvent: { contentOffset: { y: scrollOffset } } }], {
    useNativeDriver: !isWeb,
    // Runs for each scroll event, but React skips the update while the boolean stays the same. At
    // an offset of 400 the bar still counts as hidden, and just above that its button works.
    listener: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
      setIsBarShown(nativeEvent.contentOffset.y > BAR_SCROLL_RANGE.from),
  });
  // At first, the bar is moved down by its whole height, which hides it below the screen.
  const translateY = scrollOffset.interpolate({
    inputRange: [BAR_SCROLL_RANGE.from, BAR_SCROLL_RANGE.to],
    outputRange: [BAR_HEIGHT, 0],
    extrapolate: 'clamp',
  });

  // At an offset of 430, half of the range, the bar is moved down by 29 of its 58 points. Clamping
  // holds it at 58 before the range and at 0 after it; otherwise it would keep rising as the user
  // scrolls on. The hidden bar stays mounted, so it is disabled and hidden from screen readers
  // until it slides in.
  return (
    <View style={styles.screen}>
      <Animated.ScrollView onScroll={onScroll} scrollEventThrottle={1} contentContainerStyle={styles.page}>
        <Introduction />
        {PICTURES.map(({ name, height, backgroundColor, label }) => (
          <CachedImage
            key={name}
            accessibilityLabel={label}
            source={{ uri: `${DEFAULT_IMAGE_URL}image/consult/${name}.png` }}
            resizeMode="contain"
            style={{ width, height: height * pictureScale, backgroundColor }}
          />
        ))}
      </Animated.ScrollView>
      <Animated.View aria-hidden={!isBarShown} style={[styles.barPlace, { transform: [{ translateY }] }]}>
        <ConsultingButton disabled={!isBarShown} style={styles.bar} />
      </Animated.View>
    </View>
  );
}

/** The top of the page: how often people have used the service, a heading, and a button to request a consultation. */
function Introduction() {
  // Either count can be undefined, and `TotalCount` then shows a dash instead of a number.
  const totals = getCountsOrEmpty(useFetchConsultingCount());
  return (
    <View style={[styles.introduction, introductionBackground]}>
      <View style={styles.card}>
        <TotalCount label="누적 구매 상담" count={totals.buy_request_total_count} />
        <View style={styles.line} />
        <TotalCount label="누적 견적 계산" count={totals.estimate_request_total_count} />
      </View>
      <Typography.H24 accessibilityRole="header" style={styles.heading}>
        {'신차를 구매하는\n가장 좋은 방법, 카브린'}
      </Typography.H24>
      <ConsultingButton style={styles.button} />
      <Image
        alt=""
        source={require('@/Assets/Images/Hotkey/check_car_price.png')}
        resizeMode="contain"
        style={styles.drawing}
      />
    </View>
  );
}

/**
 * The hook is the left side of `&&`, so it runs on every render, as React requires. On a narrow
 * screen, the later styles override the fixed height of the row, so that the label and the number
 * can wrap.
 */
const TotalCount = ({ label, count }: { label: string; count: number | undefined }) => (
  <View style={[styles.total, useIsNarrow() && [wrapped, autoHeight]]}>
    <Typography.L14 color={Colors.base.grey700}>{label}</Typography.L14>
    <Typography.L16>
      <Typography.H16 color={Colors.primary.red_kavrin}>
        {isEmpty(count) ? '-' : addComma(count)}
      </Typography.H16>
      {' 건'}
    </Typography.L16>
  </View>
);

/**
 * Passes neither a pay type nor a path. `getConsultingPageUrl` therefore reaches its last cases:
 * members get the popup page, and guests get the plain form with `from=landing` in its address.
 */
function openConsulting(): void {
  navigate(CONSULTING, { from: 'landing' });
  logAction('home_data_consulting_click', CALL_TO_ACTION);
}

/**
 * The caller's `style` comes last and sets the size, as the red base style has none. The button in
 * the introduction passes no `disabled`, so it works at once.
 */
const ConsultingButton = ({ style, disabled }: Pick<EventButtonProps, 'style' | 'disabled'>) => (
  <EventButton disabled={disabled} activeOpacity={0.8} style={[styles.red, style]} onPress={openConsulting}>
    <Typography.H16 color={white}>{CALL_TO_ACTION}</Typography.H16>
  </EventButton>
);

/**
 * Depends on no props, so it is built once when the module loads. The middle colour is reached at
 * 30%, and the rest blends into the darker end.
 */
const introductionBackground = verticalGradient(
  white,
  `${colorTheme.extendedRed.red100} 30%`,
  colorTheme.extendedRed.red200,
);

/**
 * The card has no vertical padding: its height is two rows of 52 and a line of 1, so 105 points.
 * The limit of 90% takes effect for the card when its parent is narrower than about 311 points,
 * and for the button below about 267.
 */
const styles = StyleSheet.create({
  screen: { ...clipOverflow, flex: 1, backgroundColor: white },
  page: { paddingBottom: 50 },
  introduction: { alignItems: 'center', paddingTop: 16, paddingBottom: 20 },
  card: {
    width: 280,
    maxWidth: '90%',
    paddingHorizontal: 20,
    borderRadius: 12,
    backgroundColor: white,
    boxShadow: '0 2px 12px rgba(0, 0, 0, 0.08)',
  },
  total: { height: 52, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  line: { height: 1, backgroundColor: Colors.base.grey200 },
  heading: { marginTop: 40, textAlign: 'center' },
  red: { alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.primary.red_kavrin },
  button: { width: 240, maxWidth: '90%', height: 54, marginTop: 28, borderRadius: 8 },
  drawing: { width: 160, height: 130 },
  barPlace: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  bar: { height: BAR_HEIGHT },
});
