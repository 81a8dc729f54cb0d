import type { AnimatedNodes } from './animatedNodes';
import type { Device, Emit, NativeModule } from './device';

type Config = { frames?: number[]; toValue?: number; iterations?: number };
type OnEnd = (result: { finished: boolean; value?: number }) => void;

const FRAME = 1000 / 60;
/** Springs have no duration of their own. They start fast and end slowly. */
const SPRING = Array.from({ length: 18 }, (_, index) => 1 - (1 - index / 17) ** 3);

/** The methods in the order of the numbers that a batch knows them by, which begin with 1. Each has so many arguments. */
const BATCHED = Object.entries({
  createAnimatedNode: 2,
  updateAnimatedNodeConfig: 2,
  getValue: 1,
  startListeningToAnimatedNodeValue: 1,
  stopListeningToAnimatedNodeValue: 1,
  connectAnimatedNodes: 2,
  disconnectAnimatedNodes: 2,
  startAnimatingNode: 3,
  stopAnimation: 1,
  setAnimatedNodeValue: 2,
  setAnimatedNodeOffset: 2,
  flattenAnimatedNodeOffset: 1,
  extractAnimatedNodeOffset: 1,
  connectAnimatedNodeToView: 2,
  disconnectAnimatedNodeFromView: 2,
  restoreDefaultValues: 1,
  dropAnimatedNode: 1,
  addAnimatedEventToView: 3,
  removeAnimatedEventFromView: 3,
});

/** The native driver of `Animated`. Every value is as far as the phone's clock. */
export function animatedModule(device: Device, emit: Emit, nodes: AnimatedNodes): NativeModule {
  const { clock, calls } = device;
  const watched = new Set<number>();
  const running = new Map<number, { tag: number; timer?: number; onEnd: OnEnd }>();

  // What comes in a batch has no callbacks, and is answered by events.
  const methods: Record<string, (...args: never[]) => unknown> = {
    ...nodes.methods,
    getValue: (
      tag: number,
      done = (value: number) => emit('onNativeAnimatedModuleGetValue', { tag, value }),
    ) => clock.after(0, () => done(nodes.valueOf(tag))),
    startListeningToAnimatedNodeValue: (tag: number) => watched.add(tag),
    stopListeningToAnimatedNodeValue: (tag: number) => watched.delete(tag),
    startAnimatingNode: (
      id: number,
      tag: number,
      config: Config,
      onEnd: OnEnd = (result) =>
        emit('onNativeAnimatedModuleAnimationFinished', [{ animationId: id, ...result }]),
    ) => {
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
  };

  function queueAndExecuteBatchedOperations(batch: unknown[]): void {
    const rest = [...batch];
    while (rest.length > 0) {
      const [method, count] = BATCHED[Number(rest.shift()) - 1]!;
      const args = rest.splice(0, count);
      calls.push({ module: 'NativeAnimatedModule', method, args });
      methods[method]?.(...(args as never[]));
    }
  }

  // Android takes all in batches.
  return { ...methods, ...(device.system === 'android' && { queueAndExecuteBatchedOperations }) };
}
