import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import graphClip from '@/Assets/Clips/login_page_1.json';
import cashbackClip from '@/Assets/Clips/login_page_2.json';
import discountClip from '@/Assets/Clips/login_page_3.json';
import { EstimateCountUp } from '@/cars/totals/EstimateCountUp';
import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { AnimationClip } from '@/platform/animationClip';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { CachedImage } from '@/ui/pictures/images';

const PAGE_HEIGHT = 286;
/** The width at which `cashbackClip` and `discountClip` are 800 points high. */
const TALL_CLIP_WIDTH = (800 * cashbackClip.w) / cashbackClip.h;

/** An animation in the Lottie format. `fr` is its frames per second, and `op` its number of frames. */
type Clip = { fr: number; op: number };

/**
 * Plays a clip from `firstFrame` to `lastFrame`. `progress` is the position in the clip, from 0 for its start to 1 for
 * its end.
 */
function playFrames(progress: Animated.Value, clip: Clip, firstFrame: number, lastFrame: number): void {
  const { fr: framesPerSecond, op: frameCount } = clip;
  progress.setValue(firstFrame / frameCount);
  Animated.timing(progress, {
    toValue: lastFrame / frameCount,
    duration: ((lastFrame - firstFrame) / framesPerSecond) * 1000,
    easing: Easing.linear,
    useNativeDriver: false,
  }).start();
}

/** `currentIndex` is the page that the carousel shows: 0 for the first one. */
type AnimationProps = { currentIndex: number };

/** The animation of the first page. It starts whenever the carousel shows this page. */
function GraphAnimation({ currentIndex }: AnimationProps) {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const isShown = currentIndex === 0;
    if (isShown) playFrames(progress, graphClip, 0, 40);
  }, [currentIndex, progress]);
  return (
    <>
      <AnimationClip clip={graphClip} width={700} progress={progress} />
      <View style={styles.counter}>
        <EstimateCountUp />
      </View>
    </>
  );
}

/** The animation of the second page: coins disappear, and then fly in again. */
function CashbackAnimation({ currentIndex }: AnimationProps) {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const playDisappearingCoins = () => playFrames(progress, cashbackClip, 0, 27);
    const playArrivingCoins = () => playFrames(progress, cashbackClip, 27, 183);
    const isShown = currentIndex === 1;
    if (isShown) playDisappearingCoins();
    // The coins arrive 270 ms after every swipe, even if the carousel then shows another page.
    const arrivalTimer = setTimeout(playArrivingCoins, 270);
    return () => clearTimeout(arrivalTimer);
  }, [currentIndex, progress]);
  return <AnimationClip clip={cashbackClip} width={TALL_CLIP_WIDTH} progress={progress} />;
}

const DiscountAnimation = () => <AnimationClip clip={discountClip} width={TALL_CLIP_WIDTH} autoPlay />;

const PAGE_ANIMATIONS = { 1: GraphAnimation, 2: CashbackAnimation, 3: DiscountAnimation };

export type PageNumber = keyof typeof PAGE_ANIMATIONS;

type Props = AnimationProps & { num: PageNumber; width: number };

/** A page of `LoginCarousel`: an animation and its title. `num` is 1 for the first page, but `currentIndex` is 0. */
export function LoginCarouselPage({ num, width, currentIndex }: Props) {
  const screen = useScreenSize();
  const PageAnimation = PAGE_ANIMATIONS[num];
  return (
    <View style={[styles.page, { width }]}>
      <PageAnimation currentIndex={currentIndex} />
      <CachedImage
        source={{ uri: `${DEFAULT_IMAGE_URL}login/title_${num}.png` }}
        resizeMode="contain"
        style={[styles.title, { width: screen.width }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  // The clips have wide empty margins. `overflow` cuts them off.
  page: { height: PAGE_HEIGHT, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  title: { position: 'absolute', top: 20, height: 65 },
  counter: { position: 'absolute', top: 110, width: '60%', height: 75 },
});
