/*
 * Presents the consultation service on a scrolling page, with a fixed bar of buttons on top of its
 * lower edge. The login state decides which buttons the bar has, what they say, and the `type`
 * that goes to analytics with each view and click. The sections are static: they place pictures
 * and animations at fixed coordinates on a stage, which is scaled as a whole to fit narrow
 * screens.
 */
import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import dealerMatchingAnimation from '@/Assets/Clips/dealer_matching.json';
import logoSliderAnimation from '@/Assets/Clips/logo_slider.json';
import { EstimateCountUp } from '@/cars/totals/EstimateCountUp';
import { logAction } from '@/core/analytics/logAction';
import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { navigate, openLogin } from '@/core/navigation/navigation';
import { CONSULTING } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors } from '@/core/theme';
import { AnimationClip } from '@/platform/animationClip';
import { EventButton } from '@/ui/buttons/EventButton';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { SpinningCoin } from './SpinningCoin';

/**
 * Tells the login and the consultation form where the user came from. It is not `isFrom`, which
 * tells where the user was before this screen.
 */
const from = 'consulting_landing';
/** The width for which the pictures and animations were drawn. On a narrower screen, they are scaled down. */
const STAGE_WIDTH = 360;

/** Explains how a consultation works. The buttons at the bottom open the consultation form and the login. */
export default function ConsultingLandingScreen() {
  const { isFrom = 'home' } = useRouteParams<'ConsultingLanding'>();
  const isLoggedIn = useIsLoggedIn();
  // Worked out in each render, so a click after a login on this screen is reported with the new
  // state.
  const type = isLoggedIn ? '로그인' : '비로그인';

  // An effect event can read `isFrom` and `type` without making them dependencies of the effect.
  // With `type` as a dependency, logging in would report a second view.
  const reportView = useEffectEvent(() =>
    logAction('view_consulting_landing', '구매상담 랜딩 페이지', { from: isFrom, type }),
  );
  useEffect(() => reportView(), []);

  const reportClick = (action: string) => logAction('consulting_landing_click', action, { type });

  function signIn(): void {
    openLogin({ from });
    reportClick('로그인');
  }

  // Works with or without a login. Only the label of its button differs.
  function openConsulting(): void {
    navigate(CONSULTING, { from });
    reportClick('상담 신청');
  }

  return (
    <View style={styles.screen}>
      <ScrollView contentContainerStyle={styles.page}>
        <LandingSections />
      </ScrollView>
      <View style={styles.bar}>
        {!isLoggedIn && (
          <EventButton activeOpacity={0.8} style={[styles.button, styles.dark]} onPress={signIn}>
            <Typography.H16 color={Colors.base.white}>로그인</Typography.H16>
          </EventButton>
        )}
        <EventButton style={styles.button} onPress={openConsulting}>
          <Typography.H16 color={Colors.base.white} style={styles.centred}>
            {isLoggedIn ? '구매상담 신청하고 견적 받아보기' : '비회원 상담신청'}
          </Typography.H16>
        </EventButton>
      </View>
    </View>
  );
}

/** The texts and animations that explain the service. */
function LandingSections() {
  // A screen 320 wide gives 320 / 360, about 0.89. A screen 412 wide would give 1.14, but the
  // limit of 1 keeps the pictures at their drawn size.
  const scale = Math.min(1, useScreenSize().width / STAGE_WIDTH);
  // A transform changes only what is drawn, not the layout: a stage of height 380 still takes up
  // 380 when it is scaled down. It shrinks around its centre, so it fits a narrow screen only
  // because the section centres it. Children keep using the unscaled coordinates.
  const getStageStyle = (height: number) => [styles.stage, { height, transform: [{ scale }] }];
  return (
    <>
      <LandingSection
        heading={'대한민국에서 가장 안전한\n자동차 중개 서비스'}
        text={'카브린는 구매고객과 정식 딜러사 소속의 딜러를\n연결해 드리는 중개 서비스 입니다.'}
      >
        <View style={styles.counter}>
          <EstimateCountUp />
        </View>
      </LandingSection>
      <LandingSection
        heading="전국 빅데이터 분석"
        text={'카브린는 실시간으로 전국 딜러사의\n재고 현황 및 차량 가격의 빅데이터를 분석합니다.'}
      >
        <View style={[getStageStyle(380), styles.overhung]}>
          <LandingPicture number={1} top={60} height={258} />
          <View style={[styles.layer, { top: -30 }]}>
            <AnimationClip clip={dealerMatchingAnimation} width={STAGE_WIDTH} autoPlay loop />
          </View>
        </View>
      </LandingSection>
      <LandingSection
        heading="믿을 수 있는 매칭 시스템"
        text={'수집된 가격 빅데이터를 바탕으로\n저렴한 가격 설정이 가능한 딜러를 찾아 매칭해 드립니다.'}
      >
        <View style={getStageStyle(380)}>
          <LandingPicture number={2} top={30} height={270} />
          <SpinningCoin style={styles.coin} />
        </View>
      </LandingSection>
      <LandingSection
        heading="구매 이후에도 확실한 보증"
        text={
          '카브린는 제조사의 정식 출고 차량만을 취급하며,\n당연히 워런티 보증과 정식 A/S를 받을 수 있습니다.'
        }
      >
        <View style={[getStageStyle(330), styles.clipped]}>
          <View style={[styles.layer, { top: -80 }]}>
            <AnimationClip clip={logoSliderAnimation} width={STAGE_WIDTH} autoPlay loop />
          </View>
          <LandingPicture number={3} top={150} height={120} />
        </View>
      </LandingSection>
    </>
  );
}

/**
 * Stacks a heading, a text and any content in a centred column. The stages rely on this centring,
 * since they can be wider than the screen.
 */
const LandingSection = ({
  heading,
  text,
  children,
}: {
  /**
   * May contain "\n" for a line break. Such a text has to be passed in braces, because JSX does
   * not interpret escapes in a plain quoted attribute.
   */
  heading: string;
  text: string;
  children: ReactNode;
}) => (
  <View style={styles.section}>
    <Typography.H22 role="heading" style={[styles.centred, styles.heading]}>
      {heading}
    </Typography.H22>
    <Typography.D14 color={Colors.base.grey700} style={[styles.centred, styles.text]}>
      {text}
    </Typography.D14>
    {children}
  </View>
);

/**
 * `number` selects the file, so 2 loads "consulting-landing2.png". The position is absolute and
 * counts from the top of the surrounding stage. Siblings that come later are painted above it:
 * picture 1 lies under its animation, while picture 3 covers part of its own.
 */
const LandingPicture = ({ number, top, height }: { number: number; top: number; height: number }) => (
  <CachedImage
    source={{ uri: `${DEFAULT_IMAGE_URL}image/consulting-landing/consulting-landing${number}.png` }}
    resizeMode="contain"
    style={{ position: 'absolute', top, width: STAGE_WIDTH, height }}
  />
);

/**
 * The bar floats over the page, so `page` needs a bottom padding larger than the bar's height.
 * With 52 + 58 = 110 against 72, a gap of 38 remains below the last section. Change these
 * together. Both buttons have `flex: 1`: two of them share the bar equally, and a single one fills
 * it.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  page: { paddingBottom: 52 + 58 },
  section: { alignItems: 'center', paddingTop: 24 },
  centred: { textAlign: 'center' },
  heading: { paddingHorizontal: 16 },
  text: { marginTop: 12, paddingHorizontal: 16 },
  counter: { width: 200, height: 80, marginTop: 28, marginBottom: 56 },
  stage: { width: STAGE_WIDTH, pointerEvents: 'none' },
  // The animation extends below this view. The margin leaves space for it.
  overhung: { marginBottom: 72 },
  clipped: { overflow: 'hidden' },
  layer: { position: 'absolute' },
  coin: { position: 'absolute', left: 91, top: 82 },
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 72,
    flexDirection: 'row',
    backgroundColor: Colors.primary.red_kavrin,
  },
  button: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  dark: { backgroundColor: Colors.base.black },
});
