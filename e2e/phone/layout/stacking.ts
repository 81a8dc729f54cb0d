import type { Point } from './geometry';
import type { Box } from './layout';
import { isScrollView, type Props, type View } from '../fakes/views';

/** A native view among those of one container, with its parent's place there. */
export type Layer = { box: Box; origin: Point };

export const clips = (view: View) =>
  (view.props.overflow ?? 'visible') !== 'visible' || isScrollView(view) || view.type === 'RNCViewPager';

const has = (props: Props, pattern: RegExp) =>
  Object.entries(props).some(([name, value]) => value != null && value !== false && pattern.test(name));

const CONTAINER =
  /^(nativeID|accessible|transform|elevation|shadowColor|accessibility(ElementsHidden|ViewIsModal)|removeClippedSubviews|filter|on(?!Layout|Accessibility|Magic).*)$/;
const VISIBLE = /^(backgroundColor|border.*Width|testID|boxShadow|.*[bB]ackgroundImage|focusable)$/;

/** React Native makes one native view of several that only arrange others. Such a container is kept for itself. */
export function isContainer(view: View): boolean {
  const { type, props } = view;
  return (
    type !== 'RCTView' ||
    props.collapsable === false ||
    ['box-only', 'none'].includes(String(props.pointerEvents)) ||
    (props.opacity ?? 1) !== 1 ||
    (props.importantForAccessibility ?? 'auto') !== 'auto' ||
    (props.zIndex != null && props.position !== 'static') ||
    clips(view) ||
    has(props, CONTAINER)
  );
}

function* unfold(box: Box, origin: Point): Generator<Layer> {
  for (const child of box.children) {
    const isHeld = isContainer(child.view);
    if (isHeld || has(child.view.props, VISIBLE)) yield { box: child, origin };
    if (!isHeld) yield* unfold(child, { x: origin.x + child.frame.x, y: origin.y + child.frame.y });
  }
}

const heightOf = ({ box }: Layer) => Number(box.view.props.zIndex ?? 0);

/** What a container holds, the lowest first. A view that is no container lies below what is in it. */
export const layersOf = (box: Box): Layer[] =>
  [...unfold(box, { x: 0, y: 0 })].sort((a, b) => heightOf(a) - heightOf(b));
