import { getOutlinePath, paintBox } from './boxes';
import { paintDrawing } from './drawings';
import { addressOf, isImage, type Picture } from './images';
import { toSvgColor, escapeXml, tag } from './svg';
import type { System } from '../fakes/device';
import type { Renderer } from '../fakes/renderer';
import { isDrawing, isInput, isSwitch, isText, type Props, type View } from '../fakes/views';
import {
  getTransformedBounds,
  combineTransforms,
  intersectFrames,
  move,
  getStyleTransform,
  type Matrix,
  type Frame,
} from '../layout/geometry';
import type { Box } from '../layout/layout';
import type { Letter } from '../layout/lines';
import { clipsContent, isContainer, layersOf, type Layer } from '../layout/stacking';

/** The SVG attribute `preserveAspectRatio` for each way in which an image can fit into its view. */
const ASPECT_RATIO_MODES: Record<string, string> = {
  contain: 'xMidYMid meet',
  center: 'xMidYMid meet',
  stretch: 'none',
  fill: 'none',
};
const WEIGHTS = { Bold: 700, Medium: 500 };
/** Views whose content the simulated phone can't paint. Each is an area of one colour instead. */
const PLACEHOLDER_COLORS: Record<string, string> = {
  RNCWebView: '#dfe8f5',
  LottieAnimationView: '#f5ecdf',
};

/** Invisible characters that only decide where a line may end. */
const INVISIBLE = /[\u034f\u2060\u200b]/g;

/** Views of which fewer points are visible are not painted. */
const MIN_VISIBLE_SIZE = 0.5;

/** Paints the views of a phone's screen as SVG. */
export class Painter {
  constructor(
    private readonly renderer: Renderer,
    private readonly system: System,
    private readonly pictures: Map<string, Picture | undefined>,
  ) {}

  /**
   * Paints a native view with everything inside it. `region` is the part of the screen in which the view can be visible.
   * `parent` converts positions in its container to positions on the screen.
   */
  paint({ box, origin }: Layer, region: Frame, parent: Matrix): string {
    const { view, frame } = box;
    const props = this.renderer.animated.propsOf(view);
    if (props.opacity === 0 || !this.renderer.stage.isOnScreen(box)) return '';
    const own = combineTransforms(
      move(origin.x + frame.x, origin.y + frame.y),
      getStyleTransform(props, frame),
    );
    const matrix = combineTransforms(parent, own);
    const visiblePart = intersectFrames(region, getTransformedBounds(matrix, frame));
    const isVisible = visiblePart.width > MIN_VISIBLE_SIZE && visiblePart.height > MIN_VISIBLE_SIZE;
    if (!isVisible && clipsContent(view)) return '';
    const id = `v${view.tag}`;
    return tag(
      'g',
      { transform: `matrix(${own.join(' ')})`, opacity: props.opacity as number },
      isVisible ? paintBox(props, frame, this.system, id) + this.paintContent(box, props, id) : '',
      isContainer(view)
        ? this.paintInside(box, props, clipsContent(view) ? visiblePart : region, matrix)
        : '',
    );
  }

  /** Paints the views inside a container, at their current scroll position. */
  paintInside(box: Box, props: Props, region: Frame, matrix: Matrix): string {
    const { x, y } = this.renderer.scrolling.offsetOf(box.view);
    const contentMatrix = combineTransforms(matrix, move(-x, -y));
    const content = layersOf(box)
      .map((layer) => this.paint(layer, region, contentMatrix))
      .join('');
    if (!content) return '';
    const scrolledContent = tag('g', { transform: `translate(${-x} ${-y})` }, content);
    return clipsContent(box.view)
      ? this.clipToOutline(scrolledContent, props, box, `v${box.view.tag}`)
      : scrolledContent;
  }

  /** Cuts off what reaches beyond the outline of a box. */
  private clipToOutline(content: string, props: Props, { frame }: Box, id: string): string {
    const shape = tag('clipPath', { id: `${id}c` }, tag('path', { d: getOutlinePath(props, frame) }));
    return shape + tag('g', { 'clip-path': `url(#${id}c)` }, content);
  }

  /** Paints what a view shows itself, such as a text or a picture. */
  private paintContent(box: Box, props: Props, id: string): string {
    const { view, frame } = box;
    const { width, height } = frame;
    if (isText(view) || isInput(view)) return this.clipToOutline(this.paintText(view, box), {}, box, id);
    if (isDrawing(view)) return paintDrawing(view, { width, height });
    if (isSwitch(view)) return paintSwitch(props, width, height);
    if (isImage(view)) return this.clipToOutline(this.paintPicture(view, props, box, id), props, box, id);
    const placeholderColor = PLACEHOLDER_COLORS[view.type];
    return placeholderColor ? tag('rect', { width, height, fill: placeholderColor }) : '';
  }

  private paintPicture(view: View, props: Props, { frame: { width, height } }: Box, id: string): string {
    const picture = this.pictures.get(addressOf(view) ?? '');
    if (!picture) return addressOf(view) ? tag('rect', { width, height, fill: '#ccc' }) : '';
    const mode = String(props.contentFit ?? props.resizeMode);
    const preserveAspectRatio = ASPECT_RATIO_MODES[mode] ?? 'xMidYMid slice';
    const image = { width, height, preserveAspectRatio, href: picture.data };
    if (!props.tintColor) return tag('image', image);
    // With a tint, only the shape of the picture counts. All its pixels get the same colour.
    const flood = tag('feFlood', { 'flood-color': toSvgColor(props.tintColor) });
    const tint = tag('feComposite', { in2: 'SourceAlpha', operator: 'in' });
    return tag('filter', { id: `${id}t` }, flood, tint) + tag('image', { ...image, filter: `url(#${id}t)` });
  }

  private paintText(view: View, { frame }: Box): string {
    const { typesetter } = this.renderer.layout;
    const runs = typesetter.placeLines(view, frame).flatMap(({ letters, x, y, baseline, height }) => {
      let left = x;
      return splitByStyle(letters).map((run) => {
        const width = run.reduce((sum, letter) => sum + letter.width, 0);
        const runFrame = { x: left, y, width, height };
        left += width;
        return paintRun(run, view, runFrame, baseline);
      });
    });
    return runs.join('');
  }
}

/** Splits a line into parts ("runs") whose letters have the same style. */
function splitByStyle(letters: Letter[]): Letter[][] {
  const runs: Letter[][] = [];
  for (const letter of letters) {
    if (runs.at(-1)?.[0]?.textStyle === letter.textStyle) runs.at(-1)!.push(letter);
    else runs.push([letter]);
  }
  return runs;
}

/** Paints letters of the same style. A text inside another text can have a background of its own. */
function paintRun(
  run: Letter[],
  view: View,
  { x, y, width, height }: Box['frame'],
  baseline: number,
): string {
  const { textStyle, owner } = run[0]!;
  const text = run
    .map(({ character }) => character)
    .join('')
    .replace(INVISIBLE, '');
  const weightName = String(textStyle.fontFamily).split('-')[1] as keyof typeof WEIGHTS;
  const hasBackground = owner !== view && textStyle.backgroundColor;
  return [
    hasBackground ? tag('rect', { x, y, width, height, fill: toSvgColor(textStyle.backgroundColor) }) : '',
    tag(
      'text',
      {
        x,
        y: y + baseline,
        'xml:space': 'preserve',
        'font-family': 'Spoqa Han Sans Neo',
        'font-weight': WEIGHTS[weightName] ?? 400,
        'font-size': Number(textStyle.fontSize ?? 14),
        'letter-spacing': Number(textStyle.letterSpacing ?? 0),
        'text-decoration': textStyle.textDecorationLine as string | undefined,
        fill: toSvgColor(textStyle.color ?? 0xff000000),
      },
      escapeXml(text),
    ),
  ].join('');
}

function paintSwitch(props: Props, width: number, height: number): string {
  const isOn = Boolean(props.on ?? props.value);
  const track = isOn
    ? (props.onTintColor ?? props.trackTintColor ?? 0xff34c759)
    : (props.tintColor ?? 0xffe9e9ea);
  const radius = height / 2;
  return (
    tag('rect', { width, height, rx: radius, fill: toSvgColor(track) }) +
    tag('circle', { cx: isOn ? width - radius : radius, cy: radius, r: radius - 2, fill: '#fff' })
  );
}
