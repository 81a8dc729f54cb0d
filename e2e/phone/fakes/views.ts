export type Props = Record<string, unknown>;

/** A native view as React describes it. Its style is spread among its props. */
export type View = { tag: number; type: string; props: Props; children: View[]; fiber: unknown };

/** A view with those around it, the outermost first. */
export type Placed = { view: View; ancestors: View[] };

export function flatten(
  views: View[],
  isSkipped: (view: View) => boolean = () => false,
  ancestors: View[] = [],
  found: Placed[] = [],
): Placed[] {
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

/** The props as React got them, the same on both systems. */
export const reactPropsOf = ({ fiber }: View): Props =>
  (fiber as { memoizedProps?: Props | null } | undefined)?.memoizedProps ?? {};

export const textOf = (view: View): string =>
  isRawText(view) ? String(view.props.text) : view.children.map(textOf).join(isText(view) ? '' : ' ');
