import { AnimatedNodes } from './animatedNodes';
import type { Device, Emit } from './device';
import { SoftKeyboard } from './softKeyboard';
import { findViewFaults } from './viewFaults';
import { flatten, type PlacedView, type Props, type View } from './views';
import type { Point } from '../layout/geometry';
import { Layout } from '../layout/layout';
import { Measuring } from '../layout/measuring';
import { Scrolling } from '../layout/scrolling';
import { Stage } from '../layout/stage';

/** Values of `Node.DOCUMENT_POSITION_…` in the DOM. */
const DISCONNECTED = 1;
const CONTAINED_BY = 16;

type Dispatch = (fiber: unknown, event: string, payload: object) => void;
export type Command = { view: View; name: string; args: unknown[] };
type Rect = [x: number, y: number, width: number, height: number];
type Measured = (...numbers: number[]) => void;

/**
 * The native part of React Native's renderer. React creates views through it, and passes the complete tree of views after each
 * render ("commit"). A moment later, the views appear on the screen ("mount"). The renderer also sends events to the app.
 */
export class Renderer {
  roots: View[] = [];
  readonly layout: Layout;
  readonly scrolling: Scrolling;
  readonly keyboard: SoftKeyboard;
  readonly animated = new AnimatedNodes();
  /** All commands that the app has sent to views through refs, such as "scrollTo". The oldest is first. */
  readonly commands: Command[] = [];
  /** The view that handles the current touch ("responder"). */
  touchHolder: View | undefined;
  readonly commandListeners: ((command: Command) => void)[] = [];
  /** Functions that are called after each mount, with all views. */
  readonly mountListeners: ((placed: PlacedView[]) => void)[] = [];

  private dispatch: Dispatch | undefined;
  /** The frame that the app last received for a view in an `onLayout` event, by the view's tag. */
  private readonly reportedFrames = new Map<number, string>();
  /** The views that are on the screen now. */
  private mounted: PlacedView[] = [];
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

  /** Sends an event of a view to the app. */
  fire(view: View, event: string, payload: object = {}): void {
    this.scrolling.handleEvent(view, event, payload);
    this.animated.handleEvent(view, event, payload);
    this.keyboard.handleFocusEvent(view, event);
    this.dispatch?.(view.fiber, event, { target: view.tag, ...payload });
  }

  /** Receives a new tree of views from React. */
  private commit(roots: View[]): void {
    this.roots = roots;
    if (this.isMountDue) return;
    this.isMountDue = true;
    this.device.clock.after(0, () => this.mount());
  }

  /** Lays out all views again, because the size of the screen has changed. The new array marks the tree as changed. */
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
      if (view.props.onLayout) this.reportLayout(view);
    }
    this.keyboard.update(({ tag }) => placed.some(({ view }) => view.tag === tag));
    for (const listener of this.mountListeners) listener(placed);
  }

  /** Sends an `onLayout` event if the frame of the view has changed. */
  private reportLayout(view: View): void {
    const layout = this.layout.frameOf(view);
    const serializedFrame = JSON.stringify(layout);
    if (this.reportedFrames.get(view.tag) === serializedFrame) return;
    this.reportedFrames.set(view.tag, serializedFrame);
    this.fire(view, 'topLayout', { layout });
  }

  /** Carries out a command that the app sends to a view. */
  private runCommand(command: Command): void {
    const { view, name, args } = command;
    this.commands.push(command);
    this.device.clock.after(0, () => {
      if (name === 'focus') this.fire(view, 'topFocus');
      if (name === 'blur') this.fire(view, 'topBlur');
      this.scrolling.runCommand(view, name, args);
      for (const listener of this.commandListeners) listener(command);
    });
  }

  ancestorsOf = ({ tag }: View): View[] =>
    flatten(this.roots).find(({ view }) => view.tag === tag)?.ancestors ?? [];

  /** Returns the view that gets a touch at this point of the screen. */
  viewAt = (point: Point): View | undefined => this.stage.viewAt(this.layout.update(this.roots), point);

  private measureInWindow(view: View): Rect {
    this.layout.update(this.roots);
    const { x, y, width, height } = this.measuring.inWindow(view);
    return [x, y, width, height];
  }

  /** The functions with which the app measures views. `dom` and `host` below both contain them. */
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

  /** The native module `NativeDOMCxx`. With it, refs of views have some properties of DOM elements, such as `parentNode`. */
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

  /** The global object `nativeFabricUIManager`, through which React creates and changes views. */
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
    dispatchCommand: (view: View, name: string, args: unknown[]) => this.runCommand({ view, name, args }),
    setNativeProps: (view: View, props: Props) => {
      Object.assign(view.props, props);
      this.layout.updateStyle(view);
    },
    findShadowNodeByTag_DEPRECATED: (tag: number) =>
      flatten(this.roots).find(({ view }) => view.tag === tag)?.view,
    ...this.measures,
    configureNextLayoutAnimation: (_config: unknown, done: () => void) => this.device.clock.after(0, done),
    /** Phones ignore this event if the view is not mounted yet. */
    sendAccessibilityEvent: ({ tag }: View, name: string) => {
      const view = this.mounted.find((each) => each.view.tag === tag)?.view;
      if (view) this.commands.push({ view, name: `accessibility ${name}`, args: [getSpokenText(view)] });
    },
    setIsJSResponder: (view: View, isHolder: boolean) =>
      void (this.touchHolder = isHolder ? view : undefined),
    unstable_getCurrentEventPriority: () => 0,
    unstable_DiscreteEventPriority: 1,
    unstable_ContinuousEventPriority: 2,
    unstable_IdleEventPriority: 3,
  };
}

/** Returns what a screen reader says for a view. */
const getSpokenText = (view: View) =>
  view.props.accessibilityLabel ??
  flatten([view])
    .map(({ view: { props } }) => props.text ?? '')
    .join('');

const clone = (view: View, children: View[], changes?: Props): View => ({
  ...view,
  children,
  props: changes ? { ...view.props, ...changes } : view.props,
});
