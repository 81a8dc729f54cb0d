import {
  apply,
  boundsOf,
  combine,
  intersect,
  invert,
  move,
  transformOf,
  type Matrix,
  type Point,
  type Frame,
} from './geometry';
import type { Box, Layout } from './layout';
import { widthOf } from './lines';
import type { Scrolling } from './scrolling';
import { clips, isContainer, layersOf, type Layer } from './stacking';
import type { AnimatedNodes } from '../fakes/animatedNodes';
import { INSETS, type Device, type Insets } from '../fakes/device';
import type { SoftKeyboard } from '../fakes/softKeyboard';
import { flatten, isText, type Placed, type View } from '../fakes/views';

const ORIGIN: Point = { x: 0, y: 0 };

function isInside(point: Point, { x, y, width, height }: Frame, hitSlop?: unknown): boolean {
  const { left = 0, right = 0, top = 0, bottom = 0 } = (hitSlop ?? {}) as Partial<Insets>;
  const isBeside = point.x < x - left || point.x >= x + width + right;
  return !isBeside && point.y >= y - top && point.y < y + height + bottom;
}

/** The views as they lie on the screen now, scrolled and animated, and what a finger finds there. */
export class Stage {
  constructor(
    private readonly device: Device,
    private readonly layout: Layout,
    private readonly scrolling: Scrolling,
    private readonly animated: AnimatedNodes,
    private readonly keyboard: SoftKeyboard,
  ) {}

  /** A view's place on the screen, as if nothing cut it off. */
  frameOf({ view, ancestors }: Placed): Frame {
    const box = this.layout.boxOf(view);
    if (box) return boundsOf(this.matrixOf(box), box.frame);
    // A text within a text has only the place of its letters.
    const paragraph = this.layout.boxOf(ancestors.findLast((each) => this.layout.boxOf(each))!)!;
    const parts = new Set(flatten([view]).map((each) => each.view));
    const letters = this.layout.typesetter.placeLetters(paragraph.view, paragraph.frame);
    const own = letters.filter(({ owner }) => parts.has(owner));
    const [{ x, y, height } = { ...ORIGIN, height: 0 }] = own;
    const width = widthOf(own.filter((letter) => letter.y === y));
    return boundsOf(combine(this.matrixOf(paragraph), move(x, y)), { width, height });
  }

  /** What the bars of the system and the keyboard leave of the screen for a finger. */
  private get openPart(): Frame {
    const { system, screen, insets } = this.device;
    // Taps go through a home indicator, and through the thin handle of Android's gestures.
    const hasButtons = system === 'android' && insets.bottom >= INSETS.android.bottom;
    const end = Math.min(screen.height - (hasButtons ? insets.bottom : 0), this.keyboard.top);
    return { x: 0, y: insets.top, width: screen.width, height: end - insets.top };
  }

  /** The part of a view that is open to a finger, as far as the views around don't cut it off. */
  openPartOf({ view, ancestors }: Placed): Frame {
    let part = intersect(this.frameOf({ view, ancestors }), this.openPart);
    for (const each of [...ancestors, view]) {
      const box = this.layout.boxOf(each);
      if (box && !this.isInPlay(box)) return { ...part, width: 0, height: 0 };
      if (box && each !== view && clips(each))
        part = intersect(part, boundsOf(this.matrixOf(box), box.frame));
    }
    return part;
  }

  /** The view in a container that gets a touch at that point. */
  viewAt(window: Box, point: Point): View | undefined {
    for (const layer of layersOf(window).reverse()) {
      const found = this.find(layer, point);
      if (found) return found;
    }
    return undefined;
  }

  /** Leads from a view's own points to those of the screen. */
  private matrixOf({ view, frame, parent }: Box): Matrix {
    const own = combine(move(frame.x, frame.y), transformOf(this.animated.propsOf(view), frame));
    if (!parent) return own;
    const { x, y } = this.scrolling.offsetOf(parent.view);
    return combine(this.matrixOf(parent), move(-x, -y), own);
  }

  /** Pagers and the navigation keep views that are not on the screen. */
  isInPlay({ view, parent }: Box): boolean {
    if (view.props.display === 'none' || view.props.activityState === 0) return false;
    const isPage = parent?.view.type === 'RNCViewPager';
    return !isPage || parent.view.children[this.scrolling.pageOf(parent.view)]?.tag === view.tag;
  }

  private find({ box, origin }: Layer, point: Point): View | undefined {
    const { view, frame } = box;
    const props = this.animated.propsOf(view);
    // iOS passes over what cannot be seen.
    const isUnseen = this.device.system === 'ios' && Number(props.opacity ?? 1) < 0.01;
    if (props.pointerEvents === 'none' || isUnseen || !this.isInPlay(box)) return undefined;
    const place = combine(move(origin.x + frame.x, origin.y + frame.y), transformOf(props, frame));
    const back = invert(place);
    const inner = back && apply(back, point);
    if (!inner) return undefined;
    const isHit = isInside(inner, { ...frame, ...ORIGIN }, props.hitSlop);
    if (clips(view) && !isHit) return undefined;
    if (props.pointerEvents !== 'box-only' && isContainer(view)) {
      const { x, y } = this.scrolling.offsetOf(view);
      const found = this.viewAt(box, { x: inner.x + x, y: inner.y + y });
      if (found) return found;
    }
    if (!isHit || props.pointerEvents === 'box-none') return undefined;
    return (isText(view) && this.letterAt(box, inner)?.owner) || view;
  }

  private letterAt = ({ view, frame }: Box, point: Point) =>
    this.layout.typesetter.placeLetters(view, frame).find((letter) => isInside(point, letter));
}
