import { getFont } from './font';
import type { Point, Frame, Size } from './geometry';
import { breakLines, type Letter, type Line } from './lines';
import { insetOf } from './styles';
import type { System } from '../fakes/device';
import { isInput, isRawText, isText, type Props, type View } from '../fakes/views';

/** The lines of a text, and the size that it needs. */
export type TypesetText = { lines: Line[]; width: number; height: number };

/** The entries of a text style that texts inside the text inherit. */
const INHERITED = /^(font|color$|letterSpacing|lineHeight|textDecoration|backgroundColor$)/;
const DEFAULT_SIZE = 14;
const PLACEHOLDER_COLOR = 0xffc7c7cd;
/**
 * Points by which a line may be wider than its box. Without this tolerance, rounding could break a text that fits
 * exactly.
 */
const TOLERANCE = 0.02;

type Sides = [left: number, right: number, top: number, bottom: number];

/** Matches accents and similar characters. They belong to the letter before, so `letterSpacing` doesn't apply to them. */
const MARK = /\p{M}/u;

/** For each `textAlign`: the share of a line's free space that is on the left. For all other values, it is 0. */
const LEFT_SHARE: Record<string, number> = { center: 0.5, right: 1 };

const inheritable = (props: Props) =>
  Object.fromEntries(Object.entries(props).filter(([name, value]) => value != null && INHERITED.test(name)));

const isMultiline = ({ type, props }: View) => Boolean(props.multiline) || type.includes('Multiline');

/** Calculates the lines of texts and the positions of their letters, as phones do. It uses the fonts of the app. */
export class Typesetter {
  private readonly letters = new WeakMap<View, Letter[]>();
  /** The calculated texts, by their view and the width of the box. */
  private readonly cachedTexts = new WeakMap<View, Map<number, TypesetText>>();

  constructor(
    private readonly system: System,
    private readonly scale: number,
  ) {}

  /** Breaks the text of a view into lines for a box of this width. */
  typeset(view: View, boxWidth: number): TypesetText {
    if (!this.cachedTexts.has(view)) this.cachedTexts.set(view, new Map());
    const textsByWidth = this.cachedTexts.get(view)!;
    if (!textsByWidth.has(boxWidth)) textsByWidth.set(boxWidth, this.calculateText(view, boxWidth));
    return textsByWidth.get(boxWidth)!;
  }

  /** Returns the lines of a text with their positions in the box of the text. */
  placeLines(view: View, { width, height }: Frame): (Line & Point)[] {
    const [left, right, top, bottom] = this.insetsOf(view);
    const boxWidth = width - left - right;
    const text = this.typeset(view, boxWidth);
    const freeHeight = height - top - bottom - text.height;
    const isCentered = isInput(view) && !isMultiline(view);
    let y = top + (isCentered ? freeHeight / 2 : 0);
    return text.lines.map((line) => {
      const x = left + (boxWidth - line.width) * (LEFT_SHARE[String(view.props.textAlign)] ?? 0);
      y += line.height;
      return { ...line, x, y: y - line.height };
    });
  }

  /** Returns how many points a text is wider and higher than its box. The values are negative if the text fits. */
  getExcess(view: View, { width, height }: Frame): Size {
    const [left, right, top, bottom] = this.insetsOf(view);
    const text = this.typeset(view, width - left - right);
    const longest = Math.max(...text.lines.map((line) => line.width));
    return { width: longest + left + right - width, height: text.height + top + bottom - height };
  }

  /** Returns the padding and border of a view at each side. */
  private insetsOf = (view: View) =>
    (['Left', 'Right', 'Top', 'Bottom'] as const).map((side) => insetOf(view, side, this.system)) as Sides;

  /** Returns the letters of a text with their positions in the box of the text. */
  placeLetters(view: View, frame: Frame): (Letter & Point)[] {
    return this.placeLines(view, frame).flatMap(({ letters, height, x: left, y }) => {
      let x = left;
      return letters.map((letter) => {
        x += letter.width;
        return { ...letter, height, x: x - letter.width, y };
      });
    });
  }

  /** Does the work of `typeset`, which caches the result. */
  private calculateText(view: View, boxWidth: number): TypesetText {
    const { props } = view;
    const letters = this.lettersOf(view);
    const isOneLine = isInput(view) && !isMultiline(view);
    const lines = breakLines(letters, {
      boxWidth: isOneLine ? Infinity : boxWidth + TOLERANCE,
      maxLines: Number(props.numberOfLines) || Infinity,
      keepsWords: this.system === 'ios' && props.lineBreakStrategyIOS === 'hangul-word',
      isCut: isInput(view) || props.ellipsizeMode === 'clip',
    });
    const isWrapped = lines.length > letters.filter(({ character }) => character === '\n').length + 1;
    const longest = Math.max(0, ...lines.map(({ width }) => width));
    const width = isWrapped && boxWidth < Infinity ? boxWidth : Math.min(longest, boxWidth);
    const height = lines.reduce((sum, line) => sum + line.height, 0);
    return { lines, width: this.roundUp(width), height: this.roundUp(height) };
  }

  /** Rounds up to whole pixels. If a text ends exactly at the edge of a pixel, iOS adds another pixel. */
  private roundUp = (length: number) =>
    Math.ceil(length * this.scale + (this.system === 'ios' ? 0.001 * this.scale : -0.01)) / this.scale;

  private roundOnAndroid = (length: number) =>
    this.system === 'android' ? Math.round(length * this.scale) / this.scale : length;

  private lettersOf(view: View): Letter[] {
    const cachedLetters = this.letters.get(view);
    if (cachedLetters) return cachedLetters;
    const letters = isInput(view) ? this.readInput(view) : this.readText(view, {});
    // An empty text is as high as one line, so give it an invisible letter.
    if (letters.length === 0) letters.push(...this.measureLetters('\u200b', inheritable(view.props), view));
    this.letters.set(view, letters);
    return letters;
  }

  /** Returns the letters in a text field: its value, or its placeholder if it is empty. */
  private readInput(view: View): Letter[] {
    const { text, placeholder, placeholderTextColor: color = PLACEHOLDER_COLOR } = view.props;
    const textStyle = inheritable(text ? view.props : { ...view.props, color });
    return this.measureLetters(
      String(text || placeholder || ' '),
      { ...textStyle, backgroundColor: undefined },
      view,
    );
  }

  /** Returns the letters of a text, including those of texts inside the text. */
  private readText(view: View, inherited: Props): Letter[] {
    const textStyle = { ...inherited, ...inheritable(view.props) };
    return view.children.flatMap((child) => {
      if (isRawText(child)) return this.measureLetters(String(child.props.text), textStyle, view);
      return isText(child) ? this.readText(child, textStyle) : [];
    });
  }

  /** Measures each letter of a text in this style. */
  private measureLetters(text: string, textStyle: Props, owner: View): Letter[] {
    const font = getFont(textStyle.fontFamily);
    const size = Number(textStyle.fontSize ?? DEFAULT_SIZE);
    const spacing = Number(textStyle.letterSpacing ?? 0);
    const [ascent, descent] = [
      this.roundOnAndroid(size * font.ascent),
      this.roundOnAndroid(size * font.descent),
    ];
    const height = this.roundOnAndroid(Number(textStyle.lineHeight ?? 0)) || ascent + descent;
    const baseline = (height - ascent - descent) / 2 + ascent;
    return [...text].map((character) => ({
      character,
      width: character === '\n' ? 0 : font.widthOf(character) * size + (MARK.test(character) ? 0 : spacing),
      height,
      baseline,
      textStyle,
      owner,
    }));
  }
}
