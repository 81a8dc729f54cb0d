/*
 * Estimates frames by walking the view tree down from the roots. Each view is offered the room
 * inside its parent, takes its size from its props, its text or its children, and passes that size
 * back up, so that the parent can place the next sibling. Frames are stored by tag, relative to
 * the parent. `frameOf` only reads them, so `update` must have run on the current tree first.
 */
import { SCREEN } from './device';
import { isInput, isModal, isScrollView, isText, textOf, type Props, type View } from './views';

export type Frame = { x: number; y: number; width: number; height: number };
type Size = Pick<Frame, 'width' | 'height'>;
type Edges = { left: number; top: number; across: number; down: number };
type Box = { size: Size; margin: Edges };

const LINE_HEIGHT = 20;
const NO_FRAME: Frame = { x: 0, y: 0, width: 0, height: 0 };

/**
 * Returns undefined for a missing value or one like 'auto', so that callers can fall back to their
 * own default. '50%' of 300 gives 150.
 */
function length(value: unknown, whole: number): number | undefined {
  if (typeof value === 'number') return value;
  return typeof value === 'string' && value.endsWith('%') ? (parseFloat(value) * whole) / 100 : undefined;
}

/**
 * The most specific prop wins: `marginLeft`, then `marginHorizontal`, then `margin`. Percentages
 * count as 0 here, because the whole is passed as 0.
 */
function edges(props: Props, kind: 'margin' | 'padding') {
  const edge = (side: string, axis: string) =>
    length(props[kind + side] ?? props[kind + axis] ?? props[kind], 0) ?? 0;
  const [left, top] = [edge('Left', 'Horizontal'), edge('Top', 'Vertical')];
  return { left, top, across: left + edge('Right', 'Horizontal'), down: top + edge('Bottom', 'Vertical') };
}

const isRow = ({ props }: View) => props.flexDirection === 'row';
const isAbsolute = ({ props }: View) => props.position === 'absolute';
const grows = ({ props }: View) => Number(props.flex ?? props.flexGrow) > 0;

/**
 * A rough guess at every view's frame, so that `onLayout` and lists have numbers to work with. Children are
 * stacked or put in a row; what grows takes all the room. Nothing is aligned, wrapped or shrunk.
 */
export class Layout {
  private readonly frames = new Map<number, Frame>();
  /** React makes a new view for every change, so one that is met again in the same room is as it was. */
  private readonly known = new WeakMap<View, { room: Size; box: Box }>();

  frameOf = (view: View | undefined): Frame => (view && this.frames.get(view.tag)) ?? NO_FRAME;

  update(roots: View[]): void {
    for (const root of roots) this.frames.set(root.tag, { x: 0, y: 0, ...this.boxOf(root, SCREEN).size });
  }

  private boxOf(view: View, room: Size, parent?: View): Box {
    const known = this.known.get(view);
    // On a hit the children are not visited, so their frames stay as an earlier pass left them in
    // `frames`. Clearing that map between updates would lose them.
    if (known?.room.width === room.width && known.room.height === room.height) return known.box;
    const margin = edges(view.props, 'margin');
    const box = { margin, size: this.measure(view, isModal(view) ? SCREEN : room, margin, parent) };
    this.known.set(view, { room, box });
    return box;
  }

  private measure(view: View, room: Size, margin: Edges, parent?: View): Size {
    const { props } = view;
    const padding = edges(props, 'padding');
    const isInRow = parent !== undefined && isRow(parent);
    const isContent = parent !== undefined && isScrollView(parent);
    const isStretched = isAbsolute(view) && props.top != null && props.bottom != null;
    const isSideways = isScrollView(view) && isRow(view);
    // A growing view fills the height in a column and the width in a row. Directly inside a scroll
    // view it does neither by growing, so its content decides the height.
    const fillsHeight = isStretched || (grows(view) && !isInRow && !isContent && !isSideways);
    const fillsWidth = !isInRow || isStretched || (grows(view) && !isContent);
    const [width, height] = [length(props.width, room.width), length(props.height, room.height)];
    // What hangs from its parent's top is not bound by it. A parent that takes its height would grow for ever.
    const hangs = isAbsolute(view) && props.top != null && props.bottom == null;
    const roomHeight = hangs ? Math.min(room.height, SCREEN.height) : room.height;
    const outer = { width: width ?? room.width - margin.across, height: height ?? roomHeight };
    const inner = { width: outer.width - padding.across, height: outer.height - padding.down };
    const content =
      isText(view) || isInput(view) ? measureText(view, inner) : this.place(view, inner, padding);
    return {
      width: width ?? (fillsWidth ? outer.width : content.width + padding.across),
      height: height ?? (fillsHeight ? outer.height : content.height + padding.down),
    };
  }

  /** Gives the children their frames, and returns the size that they take together. */
  private place(view: View, room: Size, padding: Edges): Size {
    const content = { width: 0, height: 0 };
    for (const child of view.children) {
      // Each child is offered the full room, not what its siblings left. In a column 800 high, a
      // growing view below a header of 50 gets y 50 and height 800.
      const { size, margin } = this.boxOf(child, room, view);
      const isInFlow = !isAbsolute(child) && child.props.display !== 'none';
      const x = padding.left + margin.left + (isInFlow && isRow(view) ? content.width : 0);
      const y = padding.top + margin.top + (isInFlow && !isRow(view) ? content.height : 0);
      this.frames.set(child.tag, { x, y, ...size });
      // Absolute and hidden children get a frame, but neither move their siblings nor enlarge the
      // parent.
      if (!isInFlow) continue;
      const [width, height] = [size.width + margin.across, size.height + margin.down];
      content.width = isRow(view) ? content.width + width : Math.max(content.width, width);
      content.height = isRow(view) ? Math.max(content.height, height) : content.height + height;
    }
    return content;
  }
}

function measureText(view: View, room: Size): Size {
  const { fontSize, lineHeight, numberOfLines } = view.props;
  const width = textOf(view).length * Number(fontSize ?? 14);
  // 50 characters at size 14 are 700 wide. In a room of 300 they take 3 lines, so 60 high, or 40
  // if `numberOfLines` is 2. Empty text still takes one line.
  const lines = Math.min(Math.ceil(width / Math.max(room.width, 1)) || 1, Number(numberOfLines) || Infinity);
  return { width: Math.min(width, room.width), height: lines * Number(lineHeight ?? LINE_HEIGHT) };
}
