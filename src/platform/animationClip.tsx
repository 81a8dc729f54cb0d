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
  /** From 0 for the first frame to 1 for the last one. If this is set, the clip doesn't run by itself. */
  progress?: Animated.Value;
  /** Shown until the browser has loaded the animation player. */
  placeholder?: ReactNode;
};

const checkReducedMotion = () => matchMedia('(prefers-reduced-motion: reduce)').matches;

/** Plays a Lottie animation. If the user prefers reduced motion, only the last frame is shown. */
export function AnimationClip({
  clip,
  width,
  loop = false,
  autoPlay = false,
  progress,
  placeholder,
}: AnimationClipProps) {
  const container = useRef<ViewInstance>(null);
  const currentProgress = useRef(0);
  const [isLoaded, setIsLoaded] = useState(false);

  useEffect(() => {
    let animation: AnimationItem | undefined;
    let isCleanedUp = false;
    const prefersReducedMotion = checkReducedMotion();

    /** Shows the frame for the current `progress`. Does nothing while the player itself runs the clip. */
    function showCurrentFrame(): void {
      const isRunByPlayer = !progress && !prefersReducedMotion;
      if (!animation || isRunByPlayer) return;
      const shownProgress = prefersReducedMotion ? 1 : currentProgress.current;
      animation.goToAndStop(shownProgress * (animation.totalFrames - 1), true);
    }

    const listener = progress?.addListener(({ value }) => {
      currentProgress.current = value;
      showCurrentFrame();
    });
    import('lottie-web/build/player/lottie_light').then(
      ({ default: player }) => {
        if (isCleanedUp) return;
        animation = player.loadAnimation({
          container: container.current as unknown as HTMLElement,
          renderer: 'svg',
          loop,
          autoplay: autoPlay && !prefersReducedMotion,
          animationData: structuredClone(clip), // A copy, because the player changes this object.
        });
        setIsLoaded(true);
        showCurrentFrame();
      },
      () => undefined, // If the player can't be loaded, the placeholder stays.
    );
    return () => {
      isCleanedUp = true;
      if (listener) progress?.removeListener(listener);
      animation?.destroy();
    };
  }, [clip, loop, autoPlay, progress]);

  return (
    <View aria-hidden style={{ width, height: (width * clip.h) / clip.w }}>
      {!isLoaded && placeholder}
      <View ref={container} />
    </View>
  );
}
