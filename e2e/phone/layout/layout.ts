import Yoga, { Direction, Errata, MeasureMode, type Node } from 'yoga-layout';

import type { Frame, Size } from './geometry';
import { Typesetter } from './paragraph';
import { applyStyle } from './styles';
import type { Device } from '../fakes/device';
import { isDrawing, isInput, isSwitch, isText, type View } from '../fakes/views';

/** A view in the layout, with its place in its parent. */
export type Box = { view: View; node: Node; frame: Frame; children: Box[]; parent?: Box };

const NO_FRAME: Frame = { x: 0, y: 0, width: 0, height: 0 };
const SWITCH = { android: { width: 47, height: 27 }, ios: { width: 53, height: 31 } };

/** What a vector drawing consists of has no place of its own. */
const isLeaf = (view: View) => isText(view) || isInput(view) || isSwitch(view) || isDrawing(view);

/** Lays out the views with the engine that React Native uses on phones. */
export class Layout {
  readonly typesetter: Typesetter;
  private readonly boxes = new Map<number, Box>();
  private readonly config = Yoga.Config.create();
  private readonly root: Box;
  private roots: View[] = [];

  constructor(private readonly device: Device) {
    const { system, screen } = device;
    this.typesetter = new Typesetter(system, screen.scale);
    this.config.setErrata(Errata.All);
    this.config.setPointScaleFactor(screen.scale);
    const view: View = { tag: 0, type: 'RootView', props: {}, children: [], fiber: undefined };
    this.root = {
      view,
      node: Yoga.Node.create(this.config),
      frame: NO_FRAME,
      children: [],
    };
  }

  /** React makes a new view for every change, so all others keep their nodes as they are. */
  update(roots: View[]): Box {
    if (this.roots === roots) return this.root;
    this.roots = roots;
    this.adopt(this.root, roots);
    const { width, height } = this.device.screen;
    this.root.frame = { ...NO_FRAME, width, height };
    this.root.node.setWidth(width);
    this.root.node.setHeight(height);
    this.root.node.calculateLayout(undefined, undefined, Direction.LTR);
    this.read(this.root);
    return this.root;
  }

  boxOf = ({ tag }: View): Box | undefined => this.boxes.get(tag);

  frameOf = (view?: View): Frame => (view && this.boxOf(view)?.frame) ?? NO_FRAME;

  /** After a change of props that React knows nothing of. */
  restyle(view: View): void {
    const box = this.boxOf(view);
    if (box) this.style(box);
    this.roots = [];
  }

  private sync(view: View): Box {
    const known = this.boxes.get(view.tag);
    if (known?.view === view) return known;
    const box = known ?? { view, node: Yoga.Node.create(this.config), frame: NO_FRAME, children: [] };
    const isRestyled = known?.view.props !== view.props;
    box.view = view;
    if (!known) this.boxes.set(view.tag, box);
    if (isRestyled) this.style(box);
    if (!isLeaf(view)) this.adopt(box, view.children);
    else if (known) box.node.markDirty();
    else box.node.setMeasureFunc((width, mode) => this.measure(box.view, width, mode));
    return box;
  }

  private style({ view, node }: Box): void {
    const { system, insets } = this.device;
    const sheet = Yoga.Node.create(this.config);
    applyStyle(sheet, view, system, insets);
    node.copyStyle(sheet);
    sheet.free();
  }

  private adopt(parent: Box, views: View[]): void {
    const before = parent.children;
    const children = views.map((view) => this.sync(view));
    const isSame = (child: Box, index: number) => child === before[index];
    const kept = children.findIndex((child, index) => !isSame(child, index));
    const start = kept < 0 ? children.length : kept;
    for (const child of before.slice(start)) {
      parent.node.removeChild(child.node);
      child.parent = undefined;
    }
    for (const [index, child] of children.entries()) {
      if (index >= start) parent.node.insertChild(child.node, index);
      child.parent = parent;
    }
    parent.children = children;
  }

  private measure(view: View, width: number, mode: MeasureMode): Size {
    if (isSwitch(view)) return SWITCH[this.device.system];
    if (!isText(view) && !isInput(view)) return { width: 0, height: 0 };
    const text = this.typesetter.set(view, mode === MeasureMode.Undefined ? Infinity : width);
    return { width: mode === MeasureMode.Exactly ? width : text.width, height: text.height };
  }

  private read(parent: Box): void {
    for (const child of parent.children) {
      if (!child.node.hasNewLayout()) continue;
      child.node.markLayoutSeen();
      const { left, top, width, height } = child.node.getComputedLayout();
      child.frame = { x: left, y: top, width, height };
      this.read(child);
    }
    if (parent.view.props.alignItems === 'baseline') this.alignBaselines(parent.children);
  }

  /** JavaScript cannot tell Yoga where a text has its baseline, so it has put the lower edges on one line. */
  private alignBaselines(boxes: Box[]): void {
    const depths = boxes.map((box) => this.depthOf(box));
    for (const [index, { frame }] of boxes.entries()) frame.y += depths[index]! - Math.max(...depths);
  }

  /** How far a box reaches below its first baseline. */
  private depthOf({ view, frame, children: [first] }: Box): number {
    if (isText(view)) return frame.height - this.typesetter.set(view, frame.width).lines[0]!.baseline;
    return first ? frame.height - first.frame.y - first.frame.height + this.depthOf(first) : 0;
  }
}
