import type { Device } from './device';
import { Layout } from './layout';
import { findViewFaults } from './viewFaults';
import { flatten, type Placed, type Props, type View } from './views';

/** As `Node.DOCUMENT_POSITION_…` numbers them. */
const DISCONNECTED = 1;
const CONTAINED_BY = 16;

type Dispatch = (fiber: unknown, event: string, payload: object) => void;
export type Command = { view: View; name: string; args: unknown[] };
type Measured = (...numbers: number[]) => void;

/** The native half of React Native's renderer: it keeps the views that React commits, and sends their events. */
export class Renderer {
  roots: View[] = [];
  readonly layout = new Layout();
  /** What views were told through their refs, oldest first. */
  readonly commands: Command[] = [];
  /** The view that has taken the touch under way. */
  touchHolder: View | undefined;
  readonly commandListeners: ((command: Command) => void)[] = [];
  /** Called some time after a commit, with all views. */
  readonly mountListeners: ((placed: Placed[]) => void)[] = [];

  private dispatch: Dispatch | undefined;
  private readonly toldFrames = new Map<number, string>();
  private isMountDue = false;

  constructor(private readonly device: Device) {}

  fire(view: View, event: string, payload: object = {}): void {
    this.dispatch?.(view.fiber, event, { target: view.tag, ...payload });
  }

  private commit(roots: View[]): void {
    this.roots = roots;
    if (this.isMountDue) return;
    this.isMountDue = true;
    this.device.clock.after(0, () => this.mount());
  }

  private mount(): void {
    this.isMountDue = false;
    const placed = flatten(this.roots);
    findViewFaults(placed).forEach(this.device.fail);
    this.layout.update(this.roots);
    for (const { view } of placed) {
      if (view.props.onLayout) this.tellLayout(view);
    }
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
      if (name.startsWith('setPage')) this.fire(view, 'topPageSelected', { position: args[0] });
      for (const listener of this.commandListeners) listener(command);
    });
  }

  private ancestorsOf = ({ tag }: View): View[] =>
    flatten(this.roots).find(({ view }) => view.tag === tag)?.ancestors ?? [];

  /** What React Native finds as `NativeDOMCxx`: the part of a page's DOM that refs and event targets have. */
  readonly dom = {
    measure: (view: View, done: Measured) => this.host.measure(view, done),
    getParentNode: (view: View) => this.ancestorsOf(view).at(-1)?.fiber,
    compareDocumentPosition: (view: View, other: View) =>
      this.ancestorsOf(other).some(({ tag }) => tag === view.tag) ? CONTAINED_BY : DISCONNECTED,
  };

  private measure(view: View): [x: number, y: number, width: number, height: number] {
    const { x, y, width, height } = this.layout.frameOf(view);
    return [x, y, width, height];
  }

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
    setNativeProps: (view: View, props: Props) => Object.assign(view.props, props),
    findShadowNodeByTag_DEPRECATED: (tag: number) =>
      flatten(this.roots).find(({ view }) => view.tag === tag)?.view,
    measure: (view: View, done: Measured) => done(...this.measure(view), ...this.measure(view).slice(0, 2)),
    measureInWindow: (view: View, done: Measured) => done(...this.measure(view)),
    measureLayout: (view: View, _to: View, _fail: unknown, done: Measured) => done(...this.measure(view)),
    getBoundingClientRect: (view: View) => this.measure(view),
    configureNextLayoutAnimation: (_config: unknown, done: () => void) => this.device.clock.after(0, done),
    sendAccessibilityEvent: () => undefined,
    setIsJSResponder: (view: View, isHolder: boolean) =>
      void (this.touchHolder = isHolder ? view : undefined),
    unstable_getCurrentEventPriority: () => 0,
    unstable_DiscreteEventPriority: 1,
    unstable_ContinuousEventPriority: 2,
    unstable_IdleEventPriority: 3,
  };
}

const clone = (view: View, children: View[], changes?: Props): View => ({
  ...view,
  children,
  props: changes ? { ...view.props, ...changes } : view.props,
});
