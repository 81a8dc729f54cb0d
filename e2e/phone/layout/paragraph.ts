import { fontOf } from './font';
import type { Point, Frame, Size } from './geometry';
import { breakLines, type Letter, type Line } from './lines';
import { insetOf } from './styles';
import type { System } from '../fakes/device';
import { isInput, isRawText, isText, type Props, type View } from '../fakes/views';

/** A text in a box of some width. */
export type SetText = { lines: Line[]; width: number; height: number };

const INHERITED = /^(font|color$|letterSpacing|lineHeight|textDecoration|backgroundColor$)/;
const DEFAULT_SIZE = 14;
const HINT_COLOR = 0xffc7c7cd;
/** A phone's own rounding leaves a text on one line that has just the width it asked for. */
const TOLERANCE = 0.02;

type Sides = [left: number, right: number, top: number, bottom: number];

/** It belongs to the letter before, and gets no spacing of its own. */
const MARK = /\p{M}/u;

/** Which share of the free room is before a line. */
const ALIGNED: Record<string, number> = { center: 0.5, right: 1 };

const inheritable = (props: Props) =>
  Object.fromEntries(Object.entries(props).filter(([name, value]) => value != null && INHERITED.test(name)));

const isMultiline = ({ type, props }: View) => Boolean(props.multiline) || type.includes('Multiline');

/** Sets texts as the system does, with the app's own fonts. */
export class Typesetter {
  private readonly letters = new WeakMap<View, Letter[]>();
  private readonly known = new WeakMap<View, Map<number, SetText>>();

  constructor(
    private readonly system: System,
    private readonly scale: number,
  ) {}

  set(view: View, room: number): SetText {
    if (!this.known.has(view)) this.known.set(view, new Map());
    const byRoom = this.known.get(view)!;
    if (!byRoom.has(room)) byRoom.set(room, this.layOut(view, room));
    return byRoom.get(room)!;
  }

  /** The lines of a text, placed in its box. */
  placeLines(view: View, { width, height }: Frame): (Line & Point)[] {
    const [left, right, top, bottom] = this.insetsOf(view);
    const room = width - left - right;
    const text = this.set(view, room);
    const slack = height - top - bottom - text.height;
    let y = top + (isInput(view) && !isMultiline(view) ? slack / 2 : 0);
    return text.lines.map((line) => {
      const x = left + (room - line.width) * (ALIGNED[String(view.props.textAlign)] ?? 0);
      y += line.height;
      return { ...line, x, y: y - line.height };
    });
  }

  /** How much wider and higher a text is than its box. */
  excess(view: View, { width, height }: Frame): Size {
    const [left, right, top, bottom] = this.insetsOf(view);
    const text = this.set(view, width - left - right);
    const longest = Math.max(...text.lines.map((line) => line.width));
    return { width: longest + left + right - width, height: text.height + top + bottom - height };
  }

  private insetsOf = (view: View) =>
    (['Left', 'Right', 'Top', 'Bottom'] as const).map((side) => insetOf(view, side, this.system)) as Sides;

  /** The letters of a text, each with its place in the text's box. */
  placeLetters(view: View, frame: Frame): (Letter & Point)[] {
    return this.placeLines(view, frame).flatMap(({ letters, height, x: left, y }) => {
      let x = left;
      return letters.map((letter) => {
        x += letter.width;
        return { ...letter, height, x: x - letter.width, y };
      });
    });
  }

  private layOut(view: View, room: number): SetText {
    const { props } = view;
    const letters = this.lettersOf(view);
    const isOneLine = isInput(view) && !isMultiline(view);
    const lines = breakLines(letters, {
      room: isOneLine ? Infinity : room + TOLERANCE,
      limit: Number(props.numberOfLines) || Infinity,
      keepsWords: this.system === 'ios' && props.lineBreakStrategyIOS === 'hangul-word',
      isCut: isInput(view) || props.ellipsizeMode === 'clip',
    });
    const isWrapped = lines.length > letters.filter(({ character }) => character === '\n').length + 1;
    const longest = Math.max(0, ...lines.map(({ width }) => width));
    const width = isWrapped && room < Infinity ? room : Math.min(longest, room);
    const height = lines.reduce((sum, line) => sum + line.height, 0);
    return { lines, width: this.roundUp(width), height: this.roundUp(height) };
  }

  /** iOS gives a text that ends right at a pixel one more. */
  private roundUp = (length: number) =>
    Math.ceil(length * this.scale + (this.system === 'ios' ? 0.001 * this.scale : -0.01)) / this.scale;

  private roundOnAndroid = (length: number) =>
    this.system === 'android' ? Math.round(length * this.scale) / this.scale : length;

  private lettersOf(view: View): Letter[] {
    const known = this.letters.get(view);
    if (known) return known;
    const letters = isInput(view) ? this.readInput(view) : this.read(view, {});
    // An empty text is as high as one line.
    if (letters.length === 0) letters.push(...this.spell('\u200b', inheritable(view.props), view));
    this.letters.set(view, letters);
    return letters;
  }

  /** A field shows its value, or else its placeholder. */
  private readInput(view: View): Letter[] {
    const { text, placeholder, placeholderTextColor: color = HINT_COLOR } = view.props;
    const look = inheritable(text ? view.props : { ...view.props, color });
    return this.spell(String(text || placeholder || ' '), { ...look, backgroundColor: undefined }, view);
  }

  private read(view: View, inherited: Props): Letter[] {
    const look = { ...inherited, ...inheritable(view.props) };
    return view.children.flatMap((child) =>
      isRawText(child)
        ? this.spell(String(child.props.text), look, view)
        : isText(child)
          ? this.read(child, look)
          : [],
    );
  }

  private spell(text: string, look: Props, owner: View): Letter[] {
    const font = fontOf(look.fontFamily);
    const size = Number(look.fontSize ?? DEFAULT_SIZE);
    const spacing = Number(look.letterSpacing ?? 0);
    const [ascent, descent] = [
      this.roundOnAndroid(size * font.ascent),
      this.roundOnAndroid(size * font.descent),
    ];
    const height = this.roundOnAndroid(Number(look.lineHeight ?? 0)) || ascent + descent;
    const baseline = (height - ascent - descent) / 2 + ascent;
    return [...text].map((character) => ({
      character,
      width: character === '\n' ? 0 : font.widthOf(character) * size + (MARK.test(character) ? 0 : spacing),
      height,
      baseline,
      look,
      owner,
    }));
  }
}
