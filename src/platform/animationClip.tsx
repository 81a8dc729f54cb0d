import type { AnimationItem } from 'lottie-web';
import { useEffect, useRef, useState, type ReactNode } from 'react';
import { View, type Animated, type ViewInstance } from 'react-native';

export type Clip = { nm: string; w: number; h: number };

export type AnimationClipProps = {
  /** The content of a Lottie file. */
  clip: Clip;
  width: number;
  loop?: boolean;
  autoPlay?: boolean;
  /** From 0 to 1: the clip follows this value and does not run by itself. */
  progress?: Animated.Value;
  /** Stands there until the browser has loaded the player. */
  placeholder?: ReactNode;
};

const wantsNoMotion = () => matchMedia('(prefers-reduced-motion: reduce)').matches;

export function AnimationClip({
  clip,
  width,
  loop = false,
  autoPlay = false,
  progress,
  placeholder,
}: AnimationClipProps) {
  const holder = useRef<ViewInstance>(null);
  const position = useRef(0);
  const [isLoaded, setIsLoaded] = useState(false);

  useEffect(() => {
    let animation: AnimationItem | undefined;
    let isGone = false;
    const isStill = wantsNoMotion();

    function showPosition(): void {
      if (!animation || !(progress || isStill)) return;
      animation.goToAndStop((isStill ? 1 : position.current) * (animation.totalFrames - 1), true);
    }

    const listener = progress?.addListener(({ value }) => {
      position.current = value;
      showPosition();
    });
    import('lottie-web/build/player/lottie_light').then(
      ({ default: player }) => {
        if (isGone) return;
        animation = player.loadAnimation({
          container: holder.current as unknown as HTMLElement,
          renderer: 'svg',
          loop,
          autoplay: autoPlay && !isStill,
          animationData: structuredClone(clip), // The player writes into it.
        });
        setIsLoaded(true);
        showPosition();
      },
      () => undefined, // Offline: the placeholder stays.
    );
    return () => {
      isGone = true;
      if (listener) progress?.removeListener(listener);
      animation?.destroy();
    };
  }, [clip, loop, autoPlay, progress]);

  return (
    <View aria-hidden style={{ width, height: (width * clip.h) / clip.w }}>
      {!isLoaded && placeholder}
      <View ref={holder} />
    </View>
  );
}
