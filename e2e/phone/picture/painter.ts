import { outlineOf, paintBox } from './boxes';
import { paintDrawing } from './drawings';
import { addressOf, isImage, type Picture } from './images';
import { colorOf, escape, tag } from './svg';
import type { System } from '../fakes/device';
import type { Renderer } from '../fakes/renderer';
import { isDrawing, isInput, isSwitch, isText, type Props, type View } from '../fakes/views';
import { boundsOf, combine, intersect, move, transformOf, type Matrix, type Frame } from '../layout/geometry';
import type { Box } from '../layout/layout';
import type { Letter } from '../layout/lines';
import { clips, isContainer, layersOf, type Layer } from '../layout/stacking';

const FITS: Record<string, string> = {
  contain: 'xMidYMid meet',
  center: 'xMidYMid meet',
  stretch: 'none',
  fill: 'none',
};
const WEIGHTS = { Bold: 700, Medium: 500 };
/** What has no look of its own in the phone run. */
const STAND_INS: Record<string, string> = { RNCWebView: '#dfe8f5', LottieAnimationView: '#f5ecdf' };

/** Signs that only keep a line from ending, or let it end. */
const UNSEEN = /[\u034f\u2060\u200b]/g;

/** Points that a part of a view has at least, or else nobody sees it. */
const LEAST = 0.5;

/** Draws the views as the systems do. */
export class Painter {
  constructor(
    private readonly renderer: Renderer,
    private readonly system: System,
    private readonly pictures: Map<string, Picture | undefined>,
  ) {}

  /** `region` is the part of the screen that is left for a view, and `parent` leads to it. */
  paint({ box, origin }: Layer, region: Frame, parent: Matrix): string {
    const { view, frame } = box;
    const props = this.renderer.animated.propsOf(view);
    if (props.opacity === 0 || !this.renderer.stage.isInPlay(box)) return '';
    const own = combine(move(origin.x + frame.x, origin.y + frame.y), transformOf(props, frame));
    const matrix = combine(parent, own);
    const part = intersect(region, boundsOf(matrix, frame));
    const isSeen = part.width > LEAST && part.height > LEAST;
    if (!isSeen && clips(view)) return '';
    const id = `v${view.tag}`;
    return tag(
      'g',
      { transform: `matrix(${own.join(' ')})`, opacity: props.opacity as number },
      isSeen ? paintBox(props, frame, this.system, id) + this.paintContent(box, props, id) : '',
      isContainer(view) ? this.paintInside(box, props, clips(view) ? part : region, matrix) : '',
    );
  }

  /** What a container holds, as far as it is scrolled to and not cut off. */
  paintInside(box: Box, props: Props, region: Frame, matrix: Matrix): string {
    const { x, y } = this.renderer.scrolling.offsetOf(box.view);
    const content = combine(matrix, move(-x, -y));
    const inside = layersOf(box)
      .map((layer) => this.paint(layer, region, content))
      .join('');
    if (!inside) return '';
    const moved = tag('g', { transform: `translate(${-x} ${-y})` }, inside);
    return clips(box.view) ? this.cut(moved, props, box, `v${box.view.tag}`) : moved;
  }

  private cut(content: string, props: Props, { frame }: Box, id: string): string {
    const shape = tag('clipPath', { id: `${id}c` }, tag('path', { d: outlineOf(props, frame) }));
    return shape + tag('g', { 'clip-path': `url(#${id}c)` }, content);
  }

  private paintContent(box: Box, props: Props, id: string): string {
    const { view, frame } = box;
    const { width, height } = frame;
    if (isText(view) || isInput(view)) return this.cut(this.paintText(view, box), {}, box, id);
    if (isDrawing(view)) return paintDrawing(view, { width, height });
    if (isSwitch(view)) return paintSwitch(props, width, height);
    if (isImage(view)) return this.cut(this.paintPicture(view, props, box, id), props, box, id);
    return STAND_INS[view.type] ? tag('rect', { width, height, fill: STAND_INS[view.type] }) : '';
  }

  private paintPicture(view: View, props: Props, { frame: { width, height } }: Box, id: string): string {
    const picture = this.pictures.get(addressOf(view) ?? '');
    if (!picture) return addressOf(view) ? tag('rect', { width, height, fill: '#ccc' }) : '';
    const preserveAspectRatio = FITS[String(props.contentFit ?? props.resizeMode)] ?? 'xMidYMid slice';
    const image = { width, height, preserveAspectRatio, href: picture.data };
    if (!props.tintColor) return tag('image', image);
    const flood = tag('feFlood', { 'flood-color': colorOf(props.tintColor) });
    const tint = tag('feComposite', { in2: 'SourceAlpha', operator: 'in' });
    return tag('filter', { id: `${id}t` }, flood, tint) + tag('image', { ...image, filter: `url(#${id}t)` });
  }

  private paintText(view: View, { frame }: Box): string {
    const { typesetter } = this.renderer.layout;
    return typesetter
      .placeLines(view, frame)
      .map(({ letters, x, y, baseline, height }) => {
        let left = x;
        return runsOf(letters).map((run) => {
          const width = run.reduce((sum, letter) => sum + letter.width, 0);
          left += width;
          return paintRun(run, view, { x: left - width, y, width, height }, baseline);
        });
      })
      .flat()
      .join('');
  }
}

/** The parts of a line that look alike. */
function runsOf(letters: Letter[]): Letter[][] {
  const runs: Letter[][] = [];
  for (const letter of letters) {
    if (runs.at(-1)?.[0]?.look === letter.look) runs.at(-1)!.push(letter);
    else runs.push([letter]);
  }
  return runs;
}

function paintRun(
  run: Letter[],
  view: View,
  { x, y, width, height }: Box['frame'],
  baseline: number,
): string {
  const { look, owner } = run[0]!;
  const text = run
    .map(({ character }) => character)
    .join('')
    .replace(UNSEEN, '');
  const cut = String(look.fontFamily).split('-')[1] as keyof typeof WEIGHTS;
  const marked = owner !== view && look.backgroundColor;
  return [
    marked ? tag('rect', { x, y, width, height, fill: colorOf(look.backgroundColor) }) : '',
    tag(
      'text',
      {
        x,
        y: y + baseline,
        'xml:space': 'preserve',
        'font-family': 'Spoqa Han Sans Neo',
        'font-weight': WEIGHTS[cut] ?? 400,
        'font-size': Number(look.fontSize ?? 14),
        'letter-spacing': Number(look.letterSpacing ?? 0),
        'text-decoration': look.textDecorationLine as string | undefined,
        fill: colorOf(look.color ?? 0xff000000),
      },
      escape(text),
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
    tag('rect', { width, height, rx: radius, fill: colorOf(track) }) +
    tag('circle', { cx: isOn ? width - radius : radius, cy: radius, r: radius - 2, fill: '#fff' })
  );
}
