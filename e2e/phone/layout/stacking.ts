import type { Point } from './geometry';
import type { Box } from './layout';
import { isScrollView, type Props, type View } from '../fakes/views';

// React Native doesn't create a native view for each view of the app. It removes those that only arrange others, and puts
// their content directly into the next container. This decides which view covers another one.

/** A native view inside a container. `origin` is the position of its parent view in the container. */
export type Layer = { box: Box; origin: Point };

/** True if the view cuts off content that reaches beyond its edges. */
export const clipsContent = (view: View) =>
  (view.props.overflow ?? 'visible') !== 'visible' || isScrollView(view) || view.type === 'RNCViewPager';

/** True if a prop whose name matches the pattern has a value. */
const hasProp = (props: Props, pattern: RegExp) =>
  Object.entries(props).some(([name, value]) => value != null && value !== false && pattern.test(name));

/** Props for which React Native needs a native view that contains the views inside it. */
const CONTAINER_PROPS =
  /^(nativeID|accessible|transform|elevation|shadowColor|accessibility(ElementsHidden|ViewIsModal)|removeClippedSubviews|filter|on(?!Layout|Accessibility|Magic).*)$/;
/** Props for which React Native needs a native view, but one without content. */
const VISIBLE_PROPS = /^(border.*Width|testID|boxShadow|.*[bB]ackgroundImage|focusable)$/;
const isPainted = ({ backgroundColor }: Props) => Number(backgroundColor ?? 0) >>> 24 > 0;

/** True if React Native creates a native view that contains the views inside this one. */
export function isContainer(view: View): boolean {
  const { type, props } = view;
  return (
    type !== 'RCTView' ||
    props.collapsable === false ||
    ['box-only', 'none'].includes(String(props.pointerEvents)) ||
    (props.opacity ?? 1) !== 1 ||
    (props.importantForAccessibility ?? 'auto') !== 'auto' ||
    (props.zIndex != null && props.position !== 'static') ||
    clipsContent(view) ||
    hasProp(props, CONTAINER_PROPS)
  );
}

/**
 * Returns the native views inside a container. If a view inside has no native view that can contain its content, the
 * content also belongs to this container.
 */
function* listLayers(box: Box, origin: Point): Generator<Layer> {
  for (const child of box.children) {
    const { props } = child.view;
    const hasContent = isContainer(child.view);
    if (hasContent || isPainted(props) || hasProp(props, VISIBLE_PROPS)) yield { box: child, origin };
    if (!hasContent) yield* listLayers(child, { x: origin.x + child.frame.x, y: origin.y + child.frame.y });
  }
}

const zIndexOf = ({ box }: Layer) => Number(box.view.props.zIndex ?? 0);

/** Returns the native views inside a container in the order in which they cover each other. The lowest is first. */
export const layersOf = (box: Box): Layer[] =>
  [...listLayers(box, { x: 0, y: 0 })].sort((a, b) => zIndexOf(a) - zIndexOf(b));
