import {
  Align,
  Display,
  Edge,
  FlexDirection,
  Gutter,
  Justify,
  Overflow,
  PositionType,
  Wrap,
  type Node,
} from 'yoga-layout';

import type { Insets, System } from '../fakes/device';
import { isInput, isScrollView, type View } from '../fakes/views';

type SetStyle = (node: Node, value: never) => void;

const ALIGN = {
  auto: Align.Auto,
  'flex-start': Align.FlexStart,
  center: Align.Center,
  'flex-end': Align.FlexEnd,
  stretch: Align.Stretch,
  baseline: Align.Baseline,
  'space-between': Align.SpaceBetween,
  'space-around': Align.SpaceAround,
};
const JUSTIFY = {
  'flex-start': Justify.FlexStart,
  center: Justify.Center,
  'flex-end': Justify.FlexEnd,
  'space-between': Justify.SpaceBetween,
  'space-around': Justify.SpaceAround,
  'space-evenly': Justify.SpaceEvenly,
};
const DIRECTION = {
  column: FlexDirection.Column,
  'column-reverse': FlexDirection.ColumnReverse,
  row: FlexDirection.Row,
  'row-reverse': FlexDirection.RowReverse,
};
const WRAP = { nowrap: Wrap.NoWrap, wrap: Wrap.Wrap, 'wrap-reverse': Wrap.WrapReverse };
const POSITION = {
  relative: PositionType.Relative,
  absolute: PositionType.Absolute,
  static: PositionType.Static,
};
const OVERFLOW = { visible: Overflow.Visible, hidden: Overflow.Hidden, scroll: Overflow.Scroll };
const DISPLAY = { flex: Display.Flex, none: Display.None, contents: Display.Contents };

const SIDES = {
  '': Edge.All,
  Horizontal: Edge.Horizontal,
  Vertical: Edge.Vertical,
  Left: Edge.Left,
  Top: Edge.Top,
  Right: Edge.Right,
  Bottom: Edge.Bottom,
  Start: Edge.Start,
  End: Edge.End,
};

/** Functions that pass the styles of React Native to Yoga. Styles that are not here, such as colours, don't affect the layout. */
const SETTERS: Record<string, SetStyle> = {
  alignItems: (node, value) => node.setAlignItems(ALIGN[value]),
  alignSelf: (node, value) => node.setAlignSelf(ALIGN[value]),
  alignContent: (node, value) => node.setAlignContent(ALIGN[value]),
  justifyContent: (node, value) => node.setJustifyContent(JUSTIFY[value]),
  flexDirection: (node, value) => node.setFlexDirection(DIRECTION[value]),
  flexWrap: (node, value) => node.setFlexWrap(WRAP[value]),
  position: (node, value) => node.setPositionType(POSITION[value]),
  overflow: (node, value) => node.setOverflow(OVERFLOW[value]),
  display: (node, value) => node.setDisplay(DISPLAY[value]),
  flex: (node, value) => node.setFlex(value),
  flexGrow: (node, value) => node.setFlexGrow(value),
  flexShrink: (node, value) => node.setFlexShrink(value),
  flexBasis: (node, value) => node.setFlexBasis(value),
  aspectRatio: (node, value) => node.setAspectRatio(ratioOf(value)),
  width: (node, value) => node.setWidth(value),
  height: (node, value) => node.setHeight(value),
  minWidth: (node, value) => node.setMinWidth(value),
  minHeight: (node, value) => node.setMinHeight(value),
  maxWidth: (node, value) => node.setMaxWidth(value),
  maxHeight: (node, value) => node.setMaxHeight(value),
  gap: (node, value) => node.setGap(Gutter.All, value),
  rowGap: (node, value) => node.setGap(Gutter.Row, value),
  columnGap: (node, value) => node.setGap(Gutter.Column, value),
  inset: (node, value) => node.setPosition(Edge.All, value),
};
for (const [side, edge] of Object.entries(SIDES)) {
  SETTERS[`margin${side}`] = (node, value) => node.setMargin(edge, value);
  SETTERS[`padding${side}`] = (node, value) => node.setPadding(edge, value);
  SETTERS[`border${side}Width`] = (node, value) => node.setBorder(edge, value);
}

for (const side of ['Left', 'Top', 'Right', 'Bottom', 'Start', 'End'] as const)
  SETTERS[side.toLowerCase()] = (node, value) => node.setPosition(SIDES[side], value);

/** Converts an aspect ratio like 1.5 or "3/2" to a number. */
function ratioOf(value: number | string): number | undefined {
  const [width, height = '1'] = String(value).split('/');
  return Number(width) / Number(height) || undefined;
}

const EDGES = ['Top', 'Right', 'Bottom', 'Left'] as const;
const axisOf = (side: (typeof EDGES)[number]) =>
  side === 'Top' || side === 'Bottom' ? 'Vertical' : 'Horizontal';

/** The padding that Android gives to a text field if its style has none. */
const INPUT_PADDING = { Left: 4, Right: 4, Top: 10, Bottom: 11 };

/** Returns the padding of a view at one side, in points. */
function paddingOf(view: View, side: (typeof EDGES)[number], system: System): number {
  const { props } = view;
  const defaultPadding = system === 'android' && isInput(view) ? INPUT_PADDING[side] : 0;
  return Number(
    props[`padding${side}`] ?? props[`padding${axisOf(side)}`] ?? props.padding ?? defaultPadding,
  );
}

/** Returns the distance from the edge of a view to its content: its padding and its border. */
export const insetOf = (view: View, side: (typeof EDGES)[number], system: System) =>
  paddingOf(view, side, system) + Number(view.props[`border${side}Width`] ?? view.props.borderWidth ?? 0);

/**
 * Adds padding to a `SafeAreaView`, so that bars of the system don't cover its content. `edges` says for each side if the
 * height of the bar is added to the view's own padding ("additive"), or if the larger of both counts ("maximum").
 */
function addSafeAreaPadding(node: Node, view: View, system: System, insets: Insets): void {
  const edges = view.props.edges as Record<string, string> | undefined;
  for (const side of EDGES) {
    const key = side.toLowerCase() as keyof Insets;
    const mode = edges ? edges[key] : 'additive';
    const padding = paddingOf(view, side, system);
    if (mode === 'additive') node.setPadding(SIDES[side], padding + insets[key]);
    if (mode === 'maximum') node.setPadding(SIDES[side], Math.max(padding, insets[key]));
  }
}

/** Passes the style of a view to its Yoga node. Some kinds of views also get styles that phones add to them. */
export function applyStyle(node: Node, view: View, system: System, insets: Insets): void {
  for (const [name, value] of Object.entries(view.props)) {
    if (value != null) SETTERS[name]?.(node, value as never);
  }
  if (isScrollView(view)) node.setOverflow(Overflow.Scroll);
  if (view.type === 'RNCSafeAreaView') addSafeAreaPadding(node, view, system, insets);
  if (isInput(view)) for (const side of EDGES) node.setPadding(SIDES[side], paddingOf(view, side, system));
}
