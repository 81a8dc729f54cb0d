import Yoga, { Direction, Errata, MeasureMode, type Node } from 'yoga-layout';

import type { Frame, Size } from './geometry';
import { Typesetter } from './paragraph';
import { applyStyle } from './styles';
import type { Device } from '../fakes/device';
import { isDrawing, isInput, isSwitch, isText, type View } from '../fakes/views';

/** A view with its node in the layout engine. `frame` is its position in its parent, and its size. */
export type Box = { view: View; node: Node; frame: Frame; children: Box[]; parent?: Box };

const NO_FRAME: Frame = { x: 0, y: 0, width: 0, height: 0 };
const SWITCH_SIZE = { android: { width: 47, height: 27 }, ios: { width: 53, height: 31 } };

/** True for views whose children have no boxes of their own, such as the shapes of a vector drawing. */
const isLeaf = (view: View) => isText(view) || isInput(view) || isSwitch(view) || isDrawing(view);

/** Calculates the positions and sizes of all views, with the same engine as React Native on phones: Yoga. */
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

  /**
   * Lays out a tree of views, and returns the box of the whole screen. Only changed views are calculated again. React creates a
   * new object for each view that has changed, so an equal object means that there is no change.
   */
  update(roots: View[]): Box {
    if (this.roots === roots) return this.root;
    this.roots = roots;
    this.replaceChildren(this.root, roots);
    const { width, height } = this.device.screen;
    this.root.frame = { ...NO_FRAME, width, height };
    this.root.node.setWidth(width);
    this.root.node.setHeight(height);
    this.root.node.calculateLayout(undefined, undefined, Direction.LTR);
    this.readFrames(this.root);
    return this.root;
  }

  boxOf = ({ tag }: View): Box | undefined => this.boxes.get(tag);

  frameOf = (view?: View): Frame => (view && this.boxOf(view)?.frame) ?? NO_FRAME;

  /** Applies the style of a view again. The app can change props without React, by `setNativeProps`. */
  updateStyle(view: View): void {
    const box = this.boxOf(view);
    if (box) this.updateNodeStyle(box);
    this.roots = [];
  }

  /** Returns the box of a view, and creates or updates it if necessary. */
  private updateBox(view: View): Box {
    const existingBox = this.boxes.get(view.tag);
    if (existingBox?.view === view) return existingBox;
    const box = existingBox ?? {
      view,
      node: Yoga.Node.create(this.config),
      frame: NO_FRAME,
      children: [],
    };
    const hasNewStyle = existingBox?.view.props !== view.props;
    box.view = view;
    if (!existingBox) this.boxes.set(view.tag, box);
    if (hasNewStyle) this.updateNodeStyle(box);
    if (!isLeaf(view)) this.replaceChildren(box, view.children);
    else if (existingBox) box.node.markDirty();
    else box.node.setMeasureFunc((width, mode) => this.measure(box.view, width, mode));
    return box;
  }

  /** Replaces the style of a node. Copying a new node's style also removes entries that the view no longer has. */
  private updateNodeStyle({ view, node }: Box): void {
    const { system, insets } = this.device;
    const styledNode = Yoga.Node.create(this.config);
    applyStyle(styledNode, view, system, insets);
    node.copyStyle(styledNode);
    styledNode.free();
  }

  /**
   * Gives a box new children. Children before the first difference stay, because Yoga would recalculate replaced ones.
   */
  private replaceChildren(parent: Box, views: View[]): void {
    const oldChildren = parent.children;
    const children = views.map((view) => this.updateBox(view));
    const firstDifference = children.findIndex((child, index) => child !== oldChildren[index]);
    const start = firstDifference < 0 ? children.length : firstDifference;
    for (const child of oldChildren.slice(start)) {
      parent.node.removeChild(child.node);
      child.parent = undefined;
    }
    for (const [index, child] of children.entries()) {
      if (index >= start) parent.node.insertChild(child.node, index);
      child.parent = parent;
    }
    parent.children = children;
  }

  /** Returns the size of a view whose content Yoga can't lay out itself. Yoga passes the available width. */
  private measure(view: View, width: number, mode: MeasureMode): Size {
    if (isSwitch(view)) return SWITCH_SIZE[this.device.system];
    if (!isText(view) && !isInput(view)) return { width: 0, height: 0 };
    const text = this.typesetter.typeset(view, mode === MeasureMode.Undefined ? Infinity : width);
    return { width: mode === MeasureMode.Exactly ? width : text.width, height: text.height };
  }

  /** Reads the new frames from Yoga, for all boxes inside this one that have changed. */
  private readFrames(parent: Box): void {
    for (const child of parent.children) {
      if (!child.node.hasNewLayout()) continue;
      child.node.markLayoutSeen();
      const { left, top, width, height } = child.node.getComputedLayout();
      child.frame = { x: left, y: top, width, height };
      this.readFrames(child);
    }
    if (parent.view.props.alignItems === 'baseline') this.alignBaselines(parent.children);
  }

  /**
   * Corrects the positions of boxes with `alignItems: 'baseline'`. Yoga's JavaScript version doesn't know the baselines of
   * texts, so it has aligned the lower edges of the boxes instead.
   */
  private alignBaselines(boxes: Box[]): void {
    const heights = boxes.map((box) => this.getHeightBelowBaseline(box));
    for (const [index, { frame }] of boxes.entries()) frame.y += heights[index]! - Math.max(...heights);
  }

  /** Returns the distance from the first baseline in a box to the lower edge of the box. */
  private getHeightBelowBaseline({ view, frame, children: [first] }: Box): number {
    if (isText(view)) return frame.height - this.typesetter.typeset(view, frame.width).lines[0]!.baseline;
    return first ? frame.height - first.frame.y - first.frame.height + this.getHeightBelowBaseline(first) : 0;
  }
}
