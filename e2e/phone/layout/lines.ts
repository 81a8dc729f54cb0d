import type { Props, View } from '../fakes/views';

/** One character of a text. */
export type Letter = {
  character: string;
  width: number;
  /** The line of the letter is at least this high. */
  height: number;
  /** The distance from the top of the line to the baseline, on which the letters stand. */
  baseline: number;
  /** The text style, including entries that the letter inherits from the texts around it. */
  textStyle: Props;
  /** The innermost text view that contains the letter. */
  owner: View;
};
export type Line = { letters: Letter[]; width: number; height: number; baseline: number };

type Rules = {
  /** The width of the box, in points. */
  boxWidth: number;
  /** The highest number of lines. */
  maxLines: number;
  /** True if lines may only end between words. Otherwise they may end after any Korean syllable. */
  keepsWords: boolean;
  /** True if a text that is too long just ends. Otherwise it ends with "…". */
  isCut: boolean;
};

/** Korean, Chinese and Japanese characters, and emoji. */
const SYLLABLE = /[\u1100-\u11ff\u2e80-\ud7ff\uf900-\ufaff\uff00-\uff60\p{Extended_Pictographic}]/u;
/** Characters that must not begin a line. */
const CLOSING = /[.,!?%)\]}:;…·’”〉》」』】~℃、。！），？/]/;
/** Characters that must not end a line. */
const OPENING = /[([{‘“〈《「『【₩$]/;
/** Invisible characters between which a line must not end. */
const JOINER = /[\u034f\u2060]/;

const isSpace = (letter?: Letter) => letter !== undefined && /\s/.test(letter.character);
export const widthOf = (letters: Letter[]) => letters.reduce((sum, { width }) => sum + width, 0);

/** True if a line may end between these two letters. */
function canEndLineBetween(
  { character: before }: Letter,
  { character: after }: Letter,
  keepsWords: boolean,
): boolean {
  if (/\s/.test(after) || JOINER.test(before + after)) return false;
  if (/[\s\u200b]/.test(before) || (before === '-' && /\D/.test(after))) return true;
  if (keepsWords || CLOSING.test(after) || OPENING.test(before)) return false;
  return SYLLABLE.test(before) || SYLLABLE.test(after);
}

/**
 * Creates a line of these letters, without the spaces at its end. The highest letter decides its height. An empty line is as
 * high as the first letter of the text.
 */
function createLine(letters: Letter[], firstOfText: Letter): Line {
  const visibleLetters = letters.slice(0, letters.findLastIndex((letter) => !isSpace(letter)) + 1);
  const { height, baseline } = letters.reduce(
    (highest, letter) => (letter.height > highest.height ? letter : highest),
    letters[0] ?? firstOfText,
  );
  return { letters: visibleLetters, width: widthOf(visibleLetters), height, baseline };
}

/** Removes letters from the end of the last line until it has room for "…", and adds that. */
function addEllipsis(letters: Letter[], boxWidth: number): Letter[] {
  const ellipsis = { ...letters[0]!, character: '…' };
  const remaining = [...letters];
  while (remaining.length > 0 && widthOf(remaining) + ellipsis.width > boxWidth) remaining.pop();
  return [...remaining, ellipsis];
}

/** Breaks a text into lines as phones do. */
export function breakLines(letters: Letter[], { boxWidth, maxLines, keepsWords, isCut }: Rules): Line[] {
  const lines: Line[] = [];
  const addLine = (part: Letter[]) => lines.push(createLine(part, letters[0]!));
  // The current line begins at `start`. `end` is the last index at which it may end, and `width` is its width so far.
  let [start, end, width] = [0, 0, 0];
  for (let index = 0; index < letters.length; index += 1) {
    const letter = letters[index]!;
    if (letter.character === '\n') {
      addLine(letters.slice(start, index));
      [start, end, width] = [index + 1, index + 1, 0];
      continue;
    }
    if (index > start && canEndLineBetween(letters[index - 1]!, letter, keepsWords)) end = index;
    width += letter.width;
    if (width <= boxWidth || isSpace(letter)) continue;
    if (lines.length + 1 === maxLines && !isCut) {
      const nextBreak = letters.findIndex(({ character }, at) => at > index && character === '\n');
      addLine(addEllipsis(letters.slice(start, nextBreak < 0 ? undefined : nextBreak), boxWidth));
      return lines;
    }
    // If a single word is wider than the box, the line ends inside the word.
    if (end <= start) end = Math.max(index, start + 1);
    addLine(letters.slice(start, end));
    // Continue with the first letter of the next line.
    [start, width, index] = [end, 0, end - 1];
  }
  addLine(letters.slice(start));
  return lines.slice(0, maxLines);
}
