export type Props = Record<string, unknown>;

/**
 * A native view. `tag` is its number, and `fiber` is React's own object for it. `props` also contain all entries of its style.
 */
export type View = { tag: number; type: string; props: Props; children: View[]; fiber: unknown };

/** A view with the views that contain it. The outermost is first. */
export type PlacedView = { view: View; ancestors: View[] };

/** Lists these views and everything inside them. Leaves out skipped views with everything inside those. */
export function flatten(
  views: View[],
  isSkipped: (view: View) => boolean = () => false,
  ancestors: View[] = [],
  found: PlacedView[] = [],
): PlacedView[] {
  for (const view of views) {
    if (isSkipped(view)) continue;
    found.push({ view, ancestors });
    if (view.children.length > 0) flatten(view.children, isSkipped, [...ancestors, view], found);
  }
  return found;
}

export const isRawText = ({ type }: View) => type === 'RCTRawText';
export const isText = ({ type }: View) => type === 'RCTText' || type === 'RCTVirtualText';
export const isInput = ({ type }: View) => type.includes('TextInput');
export const isSwitch = ({ type }: View) => type.endsWith('Switch');
export const isDrawing = ({ type }: View) => type.startsWith('RNSVGSvgView');
export const isScrollView = ({ type }: View) => type.endsWith('ScrollView');
export const isModal = ({ type }: View) => type.endsWith('ModalHostView');

/** Returns the props that the app has passed to React. The native props in `view.props` differ between the systems. */
export const getReactProps = ({ fiber }: View): Props =>
  (fiber as { memoizedProps?: Props | null } | undefined)?.memoizedProps ?? {};

/** Returns all texts inside a view. */
export const textOf = (view: View): string =>
  isRawText(view) ? String(view.props.text) : view.children.map(textOf).join(isText(view) ? '' : ' ');
