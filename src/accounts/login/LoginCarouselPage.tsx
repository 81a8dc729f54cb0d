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
const TALL_CLIP_WIDTH = (800 * cashbackClip.w) / cashbackClip.h;

/** Plays a range of frames at the clip's own pace. It takes over from a range that still runs. */
function play(progress: Animated.Value, clip: { fr: number; op: number }, first: number, last: number): void {
  progress.setValue(first / clip.op);
  Animated.timing(progress, {
    toValue: last / clip.op,
    duration: ((last - first) / clip.fr) * 1000,
    easing: Easing.linear,
    useNativeDriver: false,
  }).start();
}

type SceneProps = { currentIndex: number };

function GraphScene({ currentIndex }: SceneProps) {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (currentIndex === 0) play(progress, graphClip, 0, 40);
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

function CashbackScene({ currentIndex }: SceneProps) {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    // Up to frame 27 the coins leave; from there they fly in again.
    if (currentIndex === 1) play(progress, cashbackClip, 0, 27);
    const flyIn = setTimeout(() => play(progress, cashbackClip, 27, 183), 270);
    return () => clearTimeout(flyIn);
  }, [currentIndex, progress]);
  return <AnimationClip clip={cashbackClip} width={TALL_CLIP_WIDTH} progress={progress} />;
}

const DiscountScene = () => <AnimationClip clip={discountClip} width={TALL_CLIP_WIDTH} autoPlay />;

const SCENES = { 1: GraphScene, 2: CashbackScene, 3: DiscountScene };

export type SceneNumber = keyof typeof SCENES;

type Props = SceneProps & { num: SceneNumber; width: number };

export function LoginCarouselPage({ num, width, currentIndex }: Props) {
  const screen = useScreenSize();
  const Scene = SCENES[num];
  return (
    <View style={[styles.page, { width }]}>
      <Scene currentIndex={currentIndex} />
      <CachedImage
        source={{ uri: `${DEFAULT_IMAGE_URL}login/title_${num}.png` }}
        resizeMode="contain"
        style={[styles.title, { width: screen.width }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  // A clip's picture is the middle of a far larger canvas: the page centres it and cuts off the rest.
  page: { height: PAGE_HEIGHT, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  title: { position: 'absolute', top: 20, height: 65 },
  counter: { position: 'absolute', top: 110, width: '60%', height: 75 },
});
