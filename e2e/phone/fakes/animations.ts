import type { AnimatedNodes } from './animatedNodes';
import type { Device, Emit, NativeModule } from './device';

type Config = { frames?: number[]; toValue?: number; iterations?: number };
type OnEnd = (result: { finished: boolean; value?: number }) => void;

/** Milliseconds for which each frame is visible. */
const FRAME_TIME = 1000 / 60;
/** The positions of a spring animation in each frame. The app gives no duration for springs. They start fast and end slowly. */
const SPRING_FRAMES = Array.from({ length: 18 }, (_, index) => 1 - (1 - index / 17) ** 3);

/**
 * The methods that the app calls in batches on Android, with the number of their arguments. A batch refers to a method
 * by its position in this list, beginning with 1.
 */
const BATCH_METHODS = Object.entries({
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

/** The native module that runs animations of `Animated`. The phone's clock decides how far an animation is. */
export function createAnimatedModule(device: Device, emit: Emit, nodes: AnimatedNodes): NativeModule {
  const { clock, calls } = device;
  const watchedNodes = new Set<number>();
  const runningAnimations = new Map<number, { tag: number; timer?: number; onEnd: OnEnd }>();

  // Calls in a batch have no callbacks. Instead, the default parameters below send the results as events.
  const methods: Record<string, (...args: never[]) => unknown> = {
    ...nodes.methods,
    getValue: (
      tag: number,
      done = (value: number) => emit('onNativeAnimatedModuleGetValue', { tag, value }),
    ) => clock.after(0, () => done(nodes.valueOf(tag))),
    startListeningToAnimatedNodeValue: (tag: number) => watchedNodes.add(tag),
    stopListeningToAnimatedNodeValue: (tag: number) => watchedNodes.delete(tag),
    startAnimatingNode: (
      id: number,
      tag: number,
      config: Config,
      onEnd: OnEnd = (result) =>
        emit('onNativeAnimatedModuleAnimationFinished', [{ animationId: id, ...result }]),
    ) => {
      const fromValue = nodes.valueOf(tag);
      const { frames = SPRING_FRAMES, toValue = fromValue, iterations = 1 } = config;
      const startTime = clock.now;
      const getProgress = () => {
        const frameNumber = Math.floor((clock.now - startTime) / FRAME_TIME);
        return frames[frameNumber % frames.length]!;
      };
      nodes.setReader(tag, () => fromValue + (toValue - fromValue) * getProgress());
      const finish = () => {
        runningAnimations.delete(id);
        nodes.setValue(tag, toValue);
        if (watchedNodes.has(tag)) emit('onAnimatedValueUpdate', { tag, value: toValue });
        onEnd({ finished: true, value: toValue });
      };
      const duration = Math.round(frames.length * FRAME_TIME * iterations);
      const isEndless = iterations < 0;
      const timer = isEndless ? undefined : clock.after(duration, finish);
      runningAnimations.set(id, { tag, timer, onEnd });
    },
    stopAnimation: (id: number) => {
      const animation = runningAnimations.get(id);
      if (!animation) return;
      runningAnimations.delete(id);
      nodes.setValue(animation.tag, nodes.valueOf(animation.tag));
      clock.cancel(animation.timer);
      clock.after(0, () => animation.onEnd({ finished: false }));
    },
  };

  /** Runs a batch: a list with the number of a method, its arguments, the number of the next method, and so on. */
  function queueAndExecuteBatchedOperations(batch: unknown[]): void {
    const remaining = [...batch];
    while (remaining.length > 0) {
      const [method, argumentCount] = BATCH_METHODS[Number(remaining.shift()) - 1]!;
      const args = remaining.splice(0, argumentCount);
      calls.push({ module: 'NativeAnimatedModule', method, args });
      methods[method]?.(...(args as never[]));
    }
  }

  // Only Android uses batches.
  return { ...methods, ...(device.system === 'android' && { queueAndExecuteBatchedOperations }) };
}
