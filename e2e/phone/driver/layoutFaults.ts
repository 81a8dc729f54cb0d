import { isPressable, shownViews } from './queries';
import type { Device } from '../fakes/device';
import type { Renderer } from '../fakes/renderer';
import { isScrollView, isText, textOf, type PlacedView, type View } from '../fakes/views';
import type { Frame } from '../layout/geometry';
import { isSideways } from '../layout/scrolling';
import { clipsContent } from '../layout/stacking';

/** Points by which a text may be larger than its box. Phones round positions, and nobody sees such a difference. */
const TOLERANCE = 1.5;

const LIST_END = { x: 0, y: Infinity };

const isEmpty = ({ width, height }: Frame) => width < 1 || height < 1;

/** Returns the text or label of a view, for the message about a fault. */
const nameOf = (view: View) => {
  const name = textOf(view) || String(view.props.accessibilityLabel ?? '');
  return `"${name.replace(/\s+/g, ' ').trim().slice(0, 50)}"`;
};

/** Returns how many points the inner frame reaches beyond the outer one, horizontally (`across`) and vertically (`down`). */
const getExcess = (inner: Frame, outer: Frame) => ({
  across: Math.max(outer.x - inner.x, inner.x + inner.width - outer.x - outer.width),
  down: Math.max(outer.y - inner.y, inner.y + inner.height - outer.y - outer.height),
});

/** Returns all views of visible screens. Covered screens stay mounted, with an `activityState` of 0. */
const findViewsOnScreen = ({ roots }: Renderer): PlacedView[] =>
  shownViews(roots).filter(({ ancestors }) => !ancestors.some(({ props }) => props.activityState === 0));

/** Finds buttons that a bar of the system covers, even if the user scrolls as far as possible. */
export function findButtonsUnderBars(renderer: Renderer, { screen, insets }: Device): string[] {
  const { stage, scrolling } = renderer;
  return findViewsOnScreen(renderer).flatMap(({ view, ancestors }) => {
    if (!isPressable(view)) return [];
    const { y, height } = stage.frameOf({ view, ancestors });
    const lists = ancestors.filter(isScrollView);
    // The middle of the button when all lists are scrolled to their start, and when they are scrolled to their end.
    const yAtListStart = lists.reduce((sum, list) => sum + scrolling.offsetOf(list).y, y + height / 2);
    const yAtListEnd = lists.reduce(
      (sum, list) => sum - scrolling.clampOffset(list, LIST_END).y,
      yAtListStart,
    );
    const isCovered = yAtListStart < insets.top || yAtListEnd > screen.height - insets.bottom;
    return isCovered ? [`${nameOf(view)} lies under a bar of the system`] : [];
  });
}

/** Finds texts that the user can't read completely, and buttons that are cut off or covered, wherever the user scrolls. */
export function findLayoutFaults(renderer: Renderer, device: Device): string[] {
  const { stage, layout } = renderer;
  const { screen } = device;
  const wholeScreen = { x: 0, y: 0, width: screen.width, height: screen.height };

  /** Returns what is wrong with a text: its box is too small, or something cuts it off. */
  function findTextFault({ view, ancestors }: PlacedView): string | undefined {
    const name = nameOf(view);
    const frame = stage.frameOf({ view, ancestors });
    if (isEmpty(frame)) return `${name} has no size`;
    const { width, height } = layout.typesetter.getExcess(view, layout.frameOf(view));
    if (height > TOLERANCE) return `${name} needs ${Math.ceil(height)} more points of height`;
    if (width > TOLERANCE) return `${name} needs ${Math.ceil(width)} more points of width`;
    return findCutFault({ view, ancestors });
  }

  /**
   * Checks from the inside to the outside if one of the views around a view cuts it off. A list can scroll to all of its
   * content, so the content only has to fit in the other direction. From then on, the list itself has to be visible.
   */
  function findCutFault({ view, ancestors }: PlacedView): string | undefined {
    let visibleFrame = stage.frameOf({ view, ancestors });
    for (const [index, ancestor] of [...ancestors.entries()].reverse()) {
      if (!clipsContent(ancestor)) continue;
      const frame = stage.frameOf({ view: ancestor, ancestors: ancestors.slice(0, index) });
      if (isEmpty(frame)) return `a ${ancestor.type} without size hides ${nameOf(ancestor)}`;
      const { across, down } = getExcess(visibleFrame, frame);
      const isList = isScrollView(ancestor);
      const canScrollAcross = isList && isSideways(ancestor);
      const canScrollDown = isList && !isSideways(ancestor);
      const isCut = (!canScrollAcross && across > TOLERANCE) || (!canScrollDown && down > TOLERANCE);
      if (isCut) return `${nameOf(view)} is cut off`;
      if (isList) visibleFrame = frame;
    }
    const isOffScreen = getExcess(visibleFrame, wholeScreen).across > TOLERANCE;
    return isOffScreen ? `${nameOf(view)} runs off the screen` : undefined;
  }

  const views = findViewsOnScreen(renderer);
  const texts = views.filter(
    ({ view, ancestors }) => isText(view) && textOf(view).trim() && !ancestors.some(isText),
  );
  const faults = [
    ...findButtonsUnderBars(renderer, device),
    ...views.flatMap((placed) => (isPressable(placed.view) ? (findCutFault(placed) ?? []) : [])),
    ...texts.flatMap((placed) => findTextFault(placed) ?? []),
  ];
  return [...new Set(faults)];
}
