import type { Props, View } from './views';

type Range = (number | string)[];
type Interpolation = {
  type: 'interpolation';
  inputRange: number[];
  outputRange: Range;
  extrapolateLeft: string;
  extrapolateRight: string;
};
type Step = { property: string } & (
  { type: 'animated'; nodeTag: number } | { type: 'static'; value: unknown }
);
type Config =
  | Interpolation
  | { type: 'value'; value: number; offset?: number }
  | { type: 'addition' | 'subtraction' | 'multiplication' | 'division'; input: number[] }
  | { type: 'transform'; transforms: Step[] }
  | { type: 'style'; style: Record<string, number> }
  | { type: 'props'; props: Record<string, number> };
type Mapping = { nativeEventPath: string[]; animatedValueTag: number };
type Source = { view: number; event: string; mapping: Mapping };

const OPERATIONS = {
  addition: (a: number, b: number) => a + b,
  subtraction: (a: number, b: number) => a - b,
  multiplication: (a: number, b: number) => a * b,
  division: (a: number, b: number) => a / b,
};

function interpolate(node: Interpolation, value: number): number | string {
  const { inputRange, outputRange, extrapolateLeft, extrapolateRight } = node;
  const [first, last] = [inputRange[0]!, inputRange.at(-1)!];
  const isHeld = value < first ? extrapolateLeft !== 'extend' : extrapolateRight !== 'extend';
  const at = isHeld ? Math.min(Math.max(value, first), last) : value;
  const next = inputRange.findIndex((each, index) => index > 0 && at <= each);
  const index = next < 0 ? inputRange.length - 1 : next;
  const [from, to] = [inputRange[index - 1]!, inputRange[index]!];
  const share = from === to ? 1 : (at - from) / (to - from);
  const [a, b] = [outputRange[index - 1]!, outputRange[index]!];
  const mixed = parseFloat(String(a)) * (1 - share) + parseFloat(String(b)) * share;
  return typeof a === 'number' ? mixed : String(a).replace(/^-?[\d.]+/, String(mixed));
}

/** The values that the native side animates, and what views get from them behind React's back. */
export class AnimatedNodes {
  private readonly configs = new Map<number, Config>();
  private readonly values = new Map<number, () => number>();
  private readonly offsets = new Map<number, number>();
  /** By the node that follows another. */
  private readonly sources = new Map<number, number>();
  /** The nodes that give props to a view, by the view's tag. */
  private readonly givers = new Map<number, Set<number>>();
  private events: Source[] = [];

  valueOf = (tag: number): number => (this.values.get(tag)?.() ?? 0) + (this.offsets.get(tag) ?? 0);

  set = (tag: number, value: number): void => this.follow(tag, () => value);

  /** While an animation runs, its value depends on the time. */
  follow(tag: number, read: () => number): void {
    this.values.set(tag, read);
  }

  /** The props of a view as they are on the screen now. */
  propsOf({ tag, props }: View): Props {
    const givers = [...(this.givers.get(tag) ?? [])].map((node) => this.resolve(node) as Props);
    return givers.reduce(
      (known, { style, ...given }) => ({ ...known, ...given, ...(style as Props) }),
      props,
    );
  }

  /** An event can move values without any script. */
  note(view: View, event: string, payload: object): void {
    for (const { mapping } of this.events.filter((each) => each.view === view.tag && each.event === event)) {
      const value = mapping.nativeEventPath.reduce<unknown>((part, key) => (part as Props)?.[key], payload);
      if (typeof value === 'number') this.set(mapping.animatedValueTag, value);
    }
  }

  private resolve(tag: number): unknown {
    const node = this.configs.get(tag);
    const resolveAll = (tags: Record<string, number>) =>
      Object.fromEntries(Object.entries(tags).map(([name, each]) => [name, this.resolve(each)]));
    const number = (each: number) => Number(this.resolve(each));
    switch (node?.type) {
      case 'value':
        return this.valueOf(tag);
      case 'interpolation':
        return interpolate(node, number(this.sources.get(tag)!));
      case 'addition':
      case 'subtraction':
      case 'multiplication':
      case 'division':
        return node.input.map(number).reduce(OPERATIONS[node.type]);
      case 'transform':
        return node.transforms.map((step) => ({
          [step.property]: step.type === 'animated' ? this.resolve(step.nodeTag) : step.value,
        }));
      case 'style':
        return resolveAll(node.style);
      case 'props':
        return resolveAll(node.props);
      default:
        return undefined;
    }
  }

  /** What the script calls to build and to change them. */
  readonly methods = {
    createAnimatedNode: (tag: number, config: Config) => {
      this.configs.set(tag, config);
      if (config.type !== 'value') return;
      this.set(tag, config.value);
      this.offsets.set(tag, config.offset ?? 0);
    },
    setAnimatedNodeValue: this.set,
    setAnimatedNodeOffset: (tag: number, offset: number) => void this.offsets.set(tag, offset),
    flattenAnimatedNodeOffset: (tag: number) => this.share(tag, this.valueOf(tag), 0),
    extractAnimatedNodeOffset: (tag: number) => this.share(tag, 0, this.valueOf(tag)),
    connectAnimatedNodes: (source: number, follower: number) => void this.sources.set(follower, source),
    connectAnimatedNodeToView: (node: number, view: number) =>
      void this.givers.set(view, (this.givers.get(view) ?? new Set()).add(node)),
    disconnectAnimatedNodeFromView: (node: number, view: number) => void this.givers.get(view)?.delete(node),
    addAnimatedEventToView: (view: number, event: string, mapping: Mapping) =>
      void this.events.push({ view, event: event.replace(/^on/, 'top'), mapping }),
    removeAnimatedEventFromView: (view: number, event: string, value: number) => {
      const isGone = (each: Source) =>
        each.view === view &&
        each.event === event.replace(/^on/, 'top') &&
        each.mapping.animatedValueTag === value;
      this.events = this.events.filter((each) => !isGone(each));
    },
  };

  private share(tag: number, value: number, offset: number): void {
    this.set(tag, value);
    this.offsets.set(tag, offset);
  }
}
