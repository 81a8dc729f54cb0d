import type { Props, View } from './views';

// On phones the system animates views without React Native's JavaScript ("native driver"). The app describes an animation as
// a graph of nodes. Some hold a value, others calculate with the values of other nodes, and the last ones set props of a
// view. Each node has a number, its tag.

type Range = (number | string)[];
type Interpolation = {
  type: 'interpolation';
  inputRange: number[];
  outputRange: Range;
  extrapolateLeft: string;
  extrapolateRight: string;
};
type TransformEntry = { property: string } & (
  { type: 'animated'; nodeTag: number } | { type: 'static'; value: unknown }
);
type Config =
  | Interpolation
  | { type: 'value'; value: number; offset?: number }
  | { type: 'addition' | 'subtraction' | 'multiplication' | 'division'; input: number[] }
  | { type: 'transform'; transforms: TransformEntry[] }
  | { type: 'style'; style: Record<string, number> }
  | { type: 'props'; props: Record<string, number> };
type Mapping = { nativeEventPath: string[]; animatedValueTag: number };
type EventMapping = { view: number; event: string; mapping: Mapping };

const OPERATIONS = {
  addition: (a: number, b: number) => a + b,
  subtraction: (a: number, b: number) => a - b,
  multiplication: (a: number, b: number) => a * b,
  division: (a: number, b: number) => a / b,
};

/** Converts a value from the input range of a node to its output range, which may have a unit: "20deg". */
function interpolate(node: Interpolation, value: number): number | string {
  const { inputRange, outputRange, extrapolateLeft, extrapolateRight } = node;
  const [firstInput, lastInput] = [inputRange[0]!, inputRange.at(-1)!];
  const isClamped = value < firstInput ? extrapolateLeft !== 'extend' : extrapolateRight !== 'extend';
  const input = isClamped ? Math.min(Math.max(value, firstInput), lastInput) : value;
  // Find the part of the range that contains the value. After the end, this is the last part.
  const endOfPart = inputRange.findIndex((each, index) => index > 0 && input <= each);
  const index = endOfPart < 0 ? inputRange.length - 1 : endOfPart;
  const [inputStart, inputEnd] = [inputRange[index - 1]!, inputRange[index]!];
  const share = inputStart === inputEnd ? 1 : (input - inputStart) / (inputEnd - inputStart);
  const [outputStart, outputEnd] = [outputRange[index - 1]!, outputRange[index]!];
  const output = parseFloat(String(outputStart)) * (1 - share) + parseFloat(String(outputEnd)) * share;
  // Keep the unit: replace only the number in a text like "20deg".
  return typeof outputStart === 'number' ? output : String(outputStart).replace(/^-?[\d.]+/, String(output));
}

/** The nodes of all animations. They change the props of views without React. */
export class AnimatedNodes {
  private readonly configs = new Map<number, Config>();
  /** Functions that return the current value of a node. */
  private readonly values = new Map<number, () => number>();
  private readonly offsets = new Map<number, number>();
  /** The tag of the node from which an interpolation takes its value, by the tag of the interpolation. */
  private readonly sources = new Map<number, number>();
  /** The nodes that set props of a view, by the tag of the view. */
  private readonly propNodes = new Map<number, Set<number>>();
  private events: EventMapping[] = [];

  valueOf = (tag: number): number => (this.values.get(tag)?.() ?? 0) + (this.offsets.get(tag) ?? 0);

  setValue = (tag: number, value: number): void => this.setReader(tag, () => value);

  /** Sets a function that returns the node's value. While an animation runs, the value depends on the time. */
  setReader(tag: number, read: () => number): void {
    this.values.set(tag, read);
  }

  /** Returns the current props of a view, including those that an animation has changed. */
  propsOf({ tag, props }: View): Props {
    const animatedProps = [...(this.propNodes.get(tag) ?? [])].map((node) => this.calculate(node) as Props);
    return animatedProps.reduce(
      (merged, { style, ...others }) => ({ ...merged, ...others, ...(style as Props) }),
      props,
    );
  }

  /** Sets the nodes that follow an event of a view. For example, a header can move with the scroll position of a list. */
  handleEvent(view: View, event: string, payload: object): void {
    for (const { mapping } of this.events.filter((each) => each.view === view.tag && each.event === event)) {
      const value = mapping.nativeEventPath.reduce<unknown>((part, key) => (part as Props)?.[key], payload);
      if (typeof value === 'number') this.setValue(mapping.animatedValueTag, value);
    }
  }

  /** Calculates the current value of a node: a number, a transform, a style or props. */
  private calculate(tag: number): unknown {
    const node = this.configs.get(tag);
    const resolveAll = (tags: Record<string, number>) =>
      Object.fromEntries(Object.entries(tags).map(([name, each]) => [name, this.calculate(each)]));
    const number = (each: number) => Number(this.calculate(each));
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
          [step.property]: step.type === 'animated' ? this.calculate(step.nodeTag) : step.value,
        }));
      case 'style':
        return resolveAll(node.style);
      case 'props':
        return resolveAll(node.props);
      default:
        return undefined;
    }
  }

  /** The native methods with which the app creates and changes nodes. */
  readonly methods = {
    createAnimatedNode: (tag: number, config: Config) => {
      this.configs.set(tag, config);
      if (config.type !== 'value') return;
      this.setValue(tag, config.value);
      this.offsets.set(tag, config.offset ?? 0);
    },
    setAnimatedNodeValue: this.setValue,
    setAnimatedNodeOffset: (tag: number, offset: number) => void this.offsets.set(tag, offset),
    flattenAnimatedNodeOffset: (tag: number) => this.setValueAndOffset(tag, this.valueOf(tag), 0),
    extractAnimatedNodeOffset: (tag: number) => this.setValueAndOffset(tag, 0, this.valueOf(tag)),
    connectAnimatedNodes: (source: number, follower: number) => void this.sources.set(follower, source),
    connectAnimatedNodeToView: (node: number, view: number) =>
      void this.propNodes.set(view, (this.propNodes.get(view) ?? new Set()).add(node)),
    disconnectAnimatedNodeFromView: (node: number, view: number) =>
      void this.propNodes.get(view)?.delete(node),
    addAnimatedEventToView: (view: number, event: string, mapping: Mapping) =>
      void this.events.push({ view, event: event.replace(/^on/, 'top'), mapping }),
    removeAnimatedEventFromView: (view: number, event: string, value: number) => {
      const isRemoved = (each: EventMapping) =>
        each.view === view &&
        each.event === event.replace(/^on/, 'top') &&
        each.mapping.animatedValueTag === value;
      this.events = this.events.filter((each) => !isRemoved(each));
    },
  };

  private setValueAndOffset(tag: number, value: number, offset: number): void {
    this.setValue(tag, value);
    this.offsets.set(tag, offset);
  }
}
