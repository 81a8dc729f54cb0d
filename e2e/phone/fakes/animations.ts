import type { AnimatedNodes } from './animatedNodes';
import type { Clock } from './clock';
import type { Emit, NativeModule } from './device';

type Config = { frames?: number[]; toValue?: number; iterations?: number };
type OnEnd = (result: { finished: boolean; value?: number }) => void;

const FRAME = 1000 / 60;
/** Springs have no duration of their own. They start fast and end slowly. */
const SPRING = Array.from({ length: 18 }, (_, index) => 1 - (1 - index / 17) ** 3);

/** The native driver of `Animated`. Every value is as far as the phone's clock. */
export function animatedModule(clock: Clock, emit: Emit, nodes: AnimatedNodes): NativeModule {
  const watched = new Set<number>();
  const running = new Map<number, { tag: number; timer?: number; onEnd: OnEnd }>();

  return {
    ...nodes.methods,
    getValue: (tag: number, done: (value?: number) => void) => clock.after(0, () => done(nodes.valueOf(tag))),
    startListeningToAnimatedNodeValue: (tag: number) => watched.add(tag),
    stopListeningToAnimatedNodeValue: (tag: number) => watched.delete(tag),
    startAnimatingNode: (id: number, tag: number, config: Config, onEnd: OnEnd) => {
      const from = nodes.valueOf(tag);
      const { frames = SPRING, toValue = from, iterations = 1 } = config;
      const start = clock.now;
      const shareAt = (time: number) => frames[Math.floor((time - start) / FRAME) % frames.length]!;
      nodes.follow(tag, () => from + (toValue - from) * shareAt(clock.now));
      const finish = () => {
        running.delete(id);
        nodes.set(tag, toValue);
        if (watched.has(tag)) emit('onAnimatedValueUpdate', { tag, value: toValue });
        onEnd({ finished: true, value: toValue });
      };
      const duration = Math.round(frames.length * FRAME * iterations);
      running.set(id, { tag, timer: iterations < 0 ? undefined : clock.after(duration, finish), onEnd });
    },
    stopAnimation: (id: number) => {
      const animation = running.get(id);
      if (!animation) return;
      running.delete(id);
      nodes.set(animation.tag, nodes.valueOf(animation.tag));
      clock.cancel(animation.timer);
      clock.after(0, () => animation.onEnd({ finished: false }));
    },
    queueAndExecuteBatchedOperations: undefined,
  };
}
