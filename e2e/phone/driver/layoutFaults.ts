import { isPressable, shownViews } from './queries';
import type { Device } from '../fakes/device';
import type { Renderer } from '../fakes/renderer';
import { isScrollView, isText, textOf, type Placed, type View } from '../fakes/views';
import type { Frame } from '../layout/geometry';
import { isSideways } from '../layout/scrolling';
import { clips } from '../layout/stacking';

/** Points by which a phone rounds, or a letter may reach over its edge unnoticed. */
const TOLERANCE = 1.5;

const END = { x: 0, y: Infinity };

const isEmpty = ({ width, height }: Frame) => width < 1 || height < 1;

const nameOf = (view: View) => {
  const name = textOf(view) || String(view.props.accessibilityLabel ?? '');
  return `"${name.replace(/\s+/g, ' ').trim().slice(0, 50)}"`;
};

/** How far a box reaches beyond another, across and down. */
const excess = (inner: Frame, outer: Frame) => ({
  across: Math.max(outer.x - inner.x, inner.x + inner.width - outer.x - outer.width),
  down: Math.max(outer.y - inner.y, inner.y + inner.height - outer.y - outer.height),
});

/** Covered screens may stay mounted. */
const viewsInPlay = ({ roots }: Renderer): Placed[] =>
  shownViews(roots).filter(({ ancestors }) => !ancestors.some(({ props }) => props.activityState === 0));

/** The buttons that lie under a bar of the system, wherever one scrolls. */
export function findButtonsUnderBars(renderer: Renderer, { screen, insets }: Device): string[] {
  const { stage, scrolling } = renderer;
  return viewsInPlay(renderer).flatMap(({ view, ancestors }) => {
    if (!isPressable(view)) return [];
    const { y, height } = stage.frameOf({ view, ancestors });
    const lists = ancestors.filter(isScrollView);
    const lowest = lists.reduce((at, list) => at + scrolling.offsetOf(list).y, y + height / 2);
    const highest = lists.reduce((at, list) => at - scrolling.limit(list, END).y, lowest);
    const isCovered = lowest < insets.top || highest > screen.height - insets.bottom;
    return isCovered ? [`${nameOf(view)} lies under a bar of the system`] : [];
  });
}

/** What a user could not read or touch on this screen, wherever it is scrolled to. */
export function findLayoutFaults(renderer: Renderer, device: Device): string[] {
  const { stage, layout } = renderer;
  const { screen } = device;
  const whole = { x: 0, y: 0, width: screen.width, height: screen.height };

  function textFault({ view, ancestors }: Placed): string | undefined {
    const name = nameOf(view);
    const frame = stage.frameOf({ view, ancestors });
    if (isEmpty(frame)) return `${name} has no size`;
    const { width, height } = layout.typesetter.excess(view, layout.frameOf(view));
    if (height > TOLERANCE) return `${name} needs ${Math.ceil(height)} more points of height`;
    if (width > TOLERANCE) return `${name} needs ${Math.ceil(width)} more points of width`;
    return cutFault({ view, ancestors });
  }

  /** Goes outward from box to box. What scrolls can show all of its content, but has to be seen itself. */
  function cutFault({ view, ancestors }: Placed): string | undefined {
    let part = stage.frameOf({ view, ancestors });
    for (const [index, around] of [...ancestors.entries()].reverse()) {
      if (!clips(around)) continue;
      const frame = stage.frameOf({ view: around, ancestors: ancestors.slice(0, index) });
      if (isEmpty(frame)) return `a ${around.type} without size hides ${nameOf(around)}`;
      const { across, down } = excess(part, frame);
      const isList = isScrollView(around);
      const isCut =
        isList && isSideways(around) ? down > TOLERANCE : across > TOLERANCE || (!isList && down > TOLERANCE);
      if (isCut) return `${nameOf(view)} is cut off`;
      if (isList) part = frame;
    }
    return excess(part, whole).across > TOLERANCE ? `${nameOf(view)} runs off the screen` : undefined;
  }

  const views = viewsInPlay(renderer);
  const texts = views.filter(
    ({ view, ancestors }) => isText(view) && textOf(view).trim() && !ancestors.some(isText),
  );
  const faults = [
    ...findButtonsUnderBars(renderer, device),
    ...views.flatMap((placed) => (isPressable(placed.view) ? (cutFault(placed) ?? []) : [])),
    ...texts.flatMap((placed) => textFault(placed) ?? []),
  ];
  return [...new Set(faults)];
}
