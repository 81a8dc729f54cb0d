import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import boostIdleAnimation from '@/Assets/Clips/boost_idle.json';
import boostSpinAnimation from '@/Assets/Clips/boost_spin.json';
import rouletteAnimation from '@/Assets/Clips/roulette.json';
import { isYes } from '@/core/api/isYes';
import { Colors } from '@/core/theme';
import { AnimationClip, type Clip } from '@/platform/animationClip';
import { EventButton } from '@/ui/buttons/EventButton';
import { NARROWEST_PHONE, useShrinkToFit } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { Accent } from '../Accent';
import type { Attendance } from '../types';
import { getRoulettePictureSource } from './roulettePictureSource';
import type { RoulettePlay } from './useRoulettePlay';

const SPIN_DURATION = (rouletteAnimation.op / rouletteAnimation.fr) * 1000;
const BOOST_SPIN_HEIGHT = 580;

/** The greatest width at which a clip fits into a box of this size. */
const getFittingWidth = ({ w, h }: Clip, boxWidth: number, boxHeight: number) =>
  Math.min(boxWidth, (boxHeight * w) / h);

type Props = { attendance: Attendance | undefined; play: RoulettePlay };

/** The upper part of the screen: the wheel with its start button or, after each tenth day, the boost roulette. */
export function RouletteStage({ attendance, play }: Props) {
  const isBoost = isYes(attendance?.is_boost);
  const boostHeight = play.isSpinning ? 700 : undefined; // Undefined: as high as its content.
  const height = isBoost ? boostHeight : 720;
  return (
    <View style={[styles.stage, { height }, useShrinkToFit()]}>
      <CachedImage source={getRoulettePictureSource('bg.png')} resizeMode="cover" style={styles.fill} />
      <CachedImage
        accessibilityLabel="하루 1회 무료, 추가 1회 100P"
        source={getRoulettePictureSource('top-banner.png')}
        resizeMode="contain"
        style={styles.banner}
      />
      <CachedImage
        accessibilityLabel="카브린런"
        source={getRoulettePictureSource('title.png')}
        style={styles.title}
      />
      {isBoost ? <BoostRoulette play={play} /> : <Roulette attendance={attendance} play={play} />}
    </View>
  );
}

/** The normal roulette. The text in the middle of the wheel says whether the next play is free. */
function Roulette({ attendance, play: { isLocked, isSpinning, start } }: Props) {
  const [progress] = useState(() => new Animated.Value(0));

  useEffect(() => {
    if (!isSpinning) return;
    // Play the clip at an even speed, because the wheel in the clip already speeds up and slows down.
    Animated.timing(progress, {
      toValue: 1,
      duration: SPIN_DURATION,
      easing: Easing.linear,
      useNativeDriver: false,
    }).start();
    return () => progress.setValue(0);
  }, [isSpinning, progress]);

  return (
    <View style={styles.roulette}>
      <CachedImage source={getRoulettePictureSource('car.png')} style={styles.car} />
      <View style={styles.wheel}>
        <AnimationClip clip={rouletteAnimation} width={276} progress={progress} />
      </View>
      <View style={styles.hub}>
        <Typography.H16 style={styles.hubText}>
          {isYes(attendance?.is_today_done) ? (
            <>
              {'포인트로\n'}
              <Accent>한번 더</Accent>
            </>
          ) : (
            '1일 1회\n 무료'
          )}
        </Typography.H16>
      </View>
      <EventButton
        aria-label="룰렛 돌리기"
        aria-busy={isSpinning}
        activeOpacity={1}
        disabled={isLocked}
        style={styles.start}
        onPress={start}
      >
        {/* Both pictures are rendered from the start, so that a press does not have to wait for a download. */}
        <CachedImage
          source={getRoulettePictureSource('start.png')}
          style={[styles.fill, isLocked && styles.unseen]}
        />
        <CachedImage
          source={getRoulettePictureSource('start-pressed.png')}
          style={[styles.fill, !isLocked && styles.unseen]}
        />
      </EventButton>
    </View>
  );
}

/** The roulette with the higher prizes. It has two clips: one for the time before the press, and one for the spin. */
function BoostRoulette({ play: { isLocked, isSpinning, start } }: Pick<Props, 'play'>) {
  const width = Math.max(useScreenSize().width, NARROWEST_PHONE);
  if (isSpinning) {
    return (
      <View key="spin" style={styles.boostSpin}>
        <AnimationClip
          clip={boostSpinAnimation}
          width={getFittingWidth(boostSpinAnimation, width, BOOST_SPIN_HEIGHT)}
          autoPlay
        />
      </View>
    );
  }
  return (
    <View key="idle" style={styles.boostIdle}>
      <AnimationClip
        clip={boostIdleAnimation}
        width={getFittingWidth(boostIdleAnimation, 300, 334)}
        autoPlay
        loop
      />
      <EventButton
        aria-label="부스트 룰렛 돌리기"
        disabled={isLocked}
        style={styles.boostStart}
        onPress={start}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  stage: { alignItems: 'center', overflow: 'hidden', backgroundColor: Colors.base.grey900 },
  fill: { position: 'absolute', width: '100%', height: '100%' },
  unseen: { opacity: 0 },
  banner: { width: '100%', height: 64, marginTop: 20 },
  title: { width: 276, height: 115, marginTop: 40 },
  roulette: { width: '100%', height: 444, alignItems: 'center' },
  car: { width: 239, height: 120 },
  wheel: { position: 'absolute', top: 80 },
  hub: { position: 'absolute', top: 178, width: 88, height: 88, justifyContent: 'center' },
  hubText: { textAlign: 'center' },
  start: { position: 'absolute', bottom: 0, width: 167, height: 167 },
  boostIdle: { height: 394, marginTop: -20, alignItems: 'center', justifyContent: 'center' },
  boostStart: { position: 'absolute', bottom: 80, width: 170, height: 170 },
  boostSpin: { height: BOOST_SPIN_HEIGHT, marginTop: -150, justifyContent: 'center' },
});
