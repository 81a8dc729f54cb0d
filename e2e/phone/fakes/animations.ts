import type { AnimatedNodes } from './animatedNodes';
import type { Clock } from './clock';
import type { Emit, NativeModule } from './device';

type Config = { frames?: number[]; toValue?: number; iterations?: number };
type OnEnd = (result: { finished: boolean; value?: number }) => void;

const FRAME = 1000 / 60;
/** Springs and decays have no duration of their own. */
const SPRING_FRAMES = 18;

/** The native driver of `Animated`: a value jumps to its end when the animation's time is over. */
export function animatedModule(clock: Clock, emit: Emit, nodes: AnimatedNodes): NativeModule {
  const watched = new Set<number>();
  const running = new Map<number, { timer?: number; onEnd: OnEnd }>();

  return {
    ...nodes.methods,
    getValue: (tag: number, done: (value?: number) => void) => clock.after(0, () => done(nodes.valueOf(tag))),
    startListeningToAnimatedNodeValue: (tag: number) => watched.add(tag),
    stopListeningToAnimatedNodeValue: (tag: number) => watched.delete(tag),
    startAnimatingNode: (id: number, tag: number, config: Config, onEnd: OnEnd) => {
      const { frames, toValue: value = nodes.valueOf(tag), iterations = 1 } = config;
      const finish = () => {
        running.delete(id);
        nodes.set(tag, value);
        if (watched.has(tag)) emit('onAnimatedValueUpdate', { tag, value });
        onEnd({ finished: true, value });
      };
      const duration = Math.round((frames?.length ?? SPRING_FRAMES) * FRAME * iterations);
      running.set(id, { timer: iterations < 0 ? undefined : clock.after(duration, finish), onEnd });
    },
    stopAnimation: (id: number) => {
      const animation = running.get(id);
      if (!animation) return;
      running.delete(id);
      clock.cancel(animation.timer);
      clock.after(0, () => animation.onEnd({ finished: false }));
    },
    queueAndExecuteBatchedOperations: undefined,
  };
}
