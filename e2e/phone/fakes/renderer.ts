import { AnimatedNodes } from './animatedNodes';
import type { Device, Emit } from './device';
import { SoftKeyboard } from './softKeyboard';
import { findViewFaults } from './viewFaults';
import { flatten, type Placed, type Props, type View } from './views';
import type { Point } from '../layout/geometry';
import { Layout } from '../layout/layout';
import { Measuring } from '../layout/measuring';
import { Scrolling } from '../layout/scrolling';
import { Stage } from '../layout/stage';

/** As `Node.DOCUMENT_POSITION_…` numbers them. */
const DISCONNECTED = 1;
const CONTAINED_BY = 16;

type Dispatch = (fiber: unknown, event: string, payload: object) => void;
export type Command = { view: View; name: string; args: unknown[] };
type Rect = [x: number, y: number, width: number, height: number];
type Measured = (...numbers: number[]) => void;

/** The native half of React Native's renderer: it keeps the views that React commits, and sends their events. */
export class Renderer {
  roots: View[] = [];
  readonly layout: Layout;
  readonly scrolling: Scrolling;
  readonly keyboard: SoftKeyboard;
  readonly animated = new AnimatedNodes();
  /** What views were told through their refs, oldest first. */
  readonly commands: Command[] = [];
  /** The view that has taken the touch under way. */
  touchHolder: View | undefined;
  readonly commandListeners: ((command: Command) => void)[] = [];
  /** Called some time after a commit, with all views. */
  readonly mountListeners: ((placed: Placed[]) => void)[] = [];

  private dispatch: Dispatch | undefined;
  private readonly toldFrames = new Map<number, string>();
  /** What can be seen, and read out. */
  private mounted: Placed[] = [];
  private readonly measuring: Measuring;
  readonly stage: Stage;
  private isMountDue = false;

  constructor(
    private readonly device: Device,
    emit: Emit,
  ) {
    this.layout = new Layout(device);
    this.keyboard = new SoftKeyboard(device, (view, event) => this.fire(view, event), emit);
    this.scrolling = new Scrolling(device, this.layout, this.keyboard, (view, event, payload) =>
      this.fire(view, event, payload),
    );
    this.measuring = new Measuring(this.layout, this.scrolling);
    this.stage = new Stage(device, this.layout, this.scrolling, this.animated, this.keyboard);
  }

  fire(view: View, event: string, payload: object = {}): void {
    this.scrolling.note(view, event, payload);
    this.animated.note(view, event, payload);
    this.keyboard.follow(view, event);
    this.dispatch?.(view.fiber, event, { target: view.tag, ...payload });
  }

  private commit(roots: View[]): void {
    this.roots = roots;
    if (this.isMountDue) return;
    this.isMountDue = true;
    this.device.clock.after(0, () => this.mount());
  }

  /** The system lays out anew what React leaves as it is, too. */
  resize(): void {
    this.commit([...this.roots]);
  }

  private mount(): void {
    this.isMountDue = false;
    const placed = flatten(this.roots);
    this.mounted = placed;
    findViewFaults(placed).forEach(this.device.fail);
    this.layout.update(this.roots);
    for (const { view } of placed) {
      if (view.props.onLayout) this.tellLayout(view);
    }
    this.keyboard.update(({ tag }) => placed.some(({ view }) => view.tag === tag));
    for (const listener of this.mountListeners) listener(placed);
  }

  private tellLayout(view: View): void {
    const layout = this.layout.frameOf(view);
    const told = JSON.stringify(layout);
    if (this.toldFrames.get(view.tag) === told) return;
    this.toldFrames.set(view.tag, told);
    this.fire(view, 'topLayout', { layout });
  }

  private command(command: Command): void {
    const { view, name, args } = command;
    this.commands.push(command);
    this.device.clock.after(0, () => {
      if (name === 'focus') this.fire(view, 'topFocus');
      if (name === 'blur') this.fire(view, 'topBlur');
      this.scrolling.obey(view, name, args);
      for (const listener of this.commandListeners) listener(command);
    });
  }

  ancestorsOf = ({ tag }: View): View[] =>
    flatten(this.roots).find(({ view }) => view.tag === tag)?.ancestors ?? [];

  /** The view that a finger finds there. */
  viewAt = (point: Point): View | undefined => this.stage.viewAt(this.layout.update(this.roots), point);

  private measureInWindow(view: View): Rect {
    this.layout.update(this.roots);
    const { x, y, width, height } = this.measuring.inWindow(view);
    return [x, y, width, height];
  }

  /** The functions that views have for that, the same for refs and for the renderer. */
  private readonly measures = {
    measure: (view: View, done: Measured) => {
      const [pageX, pageY, width, height] = this.measureInWindow(view);
      const { x, y } = this.layout.frameOf(view);
      done(x, y, width, height, pageX, pageY);
    },
    measureInWindow: (view: View, done: Measured) => done(...this.measureInWindow(view)),
    measureLayout: (view: View, outer: View, fail: () => void, done: Measured) => {
      this.layout.update(this.roots);
      const frame = this.measuring.within(view, outer);
      if (frame) done(frame.x, frame.y, frame.width, frame.height);
      else fail();
    },
    getBoundingClientRect: (view: View) => this.measureInWindow(view),
  };

  /** What React Native finds as `NativeDOMCxx`: the part of a page's DOM that refs and event targets have. */
  readonly dom = {
    ...this.measures,
    getParentNode: (view: View) => this.ancestorsOf(view).at(-1)?.fiber,
    getChildNodes: ({ tag }: View) =>
      flatten(this.roots)
        .find(({ view }) => view.tag === tag)
        ?.view.children.map(({ fiber }) => fiber) ?? [],
    getTagName: ({ type }: View) => (type === 'RCTText' ? 'RN:Paragraph' : `RN:${type}`),
    compareDocumentPosition: (view: View, other: View) =>
      this.ancestorsOf(other).some(({ tag }) => tag === view.tag) ? CONTAINED_BY : DISCONNECTED,
  };

  /** What React Native finds as `nativeFabricUIManager`. */
  readonly host = {
    createNode: (tag: number, type: string, _root: number, props: Props, fiber: unknown): View => ({
      tag,
      type,
      props: { ...props },
      children: [],
      fiber,
    }),
    cloneNodeWithNewChildren: (view: View) => clone(view, []),
    cloneNodeWithNewProps: (view: View, props: Props) => clone(view, [...view.children], props),
    cloneNodeWithNewChildrenAndProps: (view: View, props: Props) => clone(view, [], props),
    createChildSet: (): View[] => [],
    appendChild: (parent: View, child: View) => parent.children.push(child),
    appendChildToSet: (set: View[], child: View) => set.push(child),
    completeRoot: (_root: number, set: View[]) => this.commit(set),
    registerEventHandler: (dispatch: Dispatch) => (this.dispatch = dispatch),
    dispatchCommand: (view: View, name: string, args: unknown[]) => this.command({ view, name, args }),
    setNativeProps: (view: View, props: Props) => {
      Object.assign(view.props, props);
      this.layout.restyle(view);
    },
    findShadowNodeByTag_DEPRECATED: (tag: number) =>
      flatten(this.roots).find(({ view }) => view.tag === tag)?.view,
    ...this.measures,
    configureNextLayoutAnimation: (_config: unknown, done: () => void) => this.device.clock.after(0, done),
    /** Lost if the view has yet to be mounted. */
    sendAccessibilityEvent: ({ tag }: View, name: string) => {
      const view = this.mounted.find((each) => each.view.tag === tag)?.view;
      if (view) this.commands.push({ view, name: `accessibility ${name}`, args: [wordsOf(view)] });
    },
    setIsJSResponder: (view: View, isHolder: boolean) =>
      void (this.touchHolder = isHolder ? view : undefined),
    unstable_getCurrentEventPriority: () => 0,
    unstable_DiscreteEventPriority: 1,
    unstable_ContinuousEventPriority: 2,
    unstable_IdleEventPriority: 3,
  };
}

const wordsOf = (view: View) =>
  view.props.accessibilityLabel ??
  flatten([view])
    .map(({ view: { props } }) => props.text ?? '')
    .join('');

const clone = (view: View, children: View[], changes?: Props): View => ({
  ...view,
  children,
  props: changes ? { ...view.props, ...changes } : view.props,
});
