import type { Props, View } from '../fakes/views';

/** One character of a text, with the view that holds it and the look that it has from the views around. */
export type Letter = {
  character: string;
  width: number;
  /** The height that it gives to its line, and how far below the line's top it stands. */
  height: number;
  baseline: number;
  look: Props;
  owner: View;
};
export type Line = { letters: Letter[]; width: number; height: number; baseline: number };

type Rules = { room: number; limit: number; keepsWords: boolean; isCut: boolean };

const SYLLABLE = /[\u1100-\u11ff\u2e80-\ud7ff\uf900-\ufaff\uff00-\uff60\p{Extended_Pictographic}]/u;
const CLOSING = /[.,!?%)\]}:;…·’”〉》」』】~℃、。！），？/]/;
const OPENING = /[([{‘“〈《「『【₩$]/;
const JOINER = /[\u034f\u2060]/;

const isSpace = (letter?: Letter) => letter !== undefined && /\s/.test(letter.character);
export const widthOf = (letters: Letter[]) => letters.reduce((sum, { width }) => sum + width, 0);

/** Whether a line may end between the two. Korean breaks after any syllable, unless words are to be kept. */
function mayBreak({ character: before }: Letter, { character: after }: Letter, keepsWords: boolean): boolean {
  if (/\s/.test(after) || JOINER.test(before + after)) return false;
  if (/[\s\u200b]/.test(before) || (before === '-' && /\D/.test(after))) return true;
  if (keepsWords || CLOSING.test(after) || OPENING.test(before)) return false;
  return SYLLABLE.test(before) || SYLLABLE.test(after);
}

function lineOf(letters: Letter[], first: Letter): Line {
  const shown = letters.slice(0, letters.findLastIndex((letter) => !isSpace(letter)) + 1);
  const { height, baseline } = letters.reduce(
    (most, each) => (each.height > most.height ? each : most),
    letters[0] ?? first,
  );
  return { letters: shown, width: widthOf(shown), height, baseline };
}

/** Shortens what does not fit on the last line, so that "…" fits behind it. */
function shorten(letters: Letter[], room: number): Letter[] {
  const dots = { ...letters[0]!, character: '…' };
  const kept = [...letters];
  while (kept.length > 0 && widthOf(kept) + dots.width > room) kept.pop();
  return [...kept, dots];
}

/** Breaks a text into lines as the phones do. */
export function breakLines(letters: Letter[], { room, limit, keepsWords, isCut }: Rules): Line[] {
  const lines: Line[] = [];
  const take = (part: Letter[]) => lines.push(lineOf(part, letters[0]!));
  let [start, end, width] = [0, 0, 0];
  for (let index = 0; index < letters.length; index += 1) {
    const letter = letters[index]!;
    if (letter.character === '\n') {
      take(letters.slice(start, index));
      [start, end, width] = [index + 1, index + 1, 0];
      continue;
    }
    if (index > start && mayBreak(letters[index - 1]!, letter, keepsWords)) end = index;
    width += letter.width;
    if (width <= room || isSpace(letter)) continue;
    if (lines.length + 1 === limit && !isCut) {
      const next = letters.findIndex(({ character }, at) => at > index && character === '\n');
      take(shorten(letters.slice(start, next < 0 ? undefined : next), room));
      return lines;
    }
    // A word that is wider than the line breaks anywhere.
    if (end <= start) end = Math.max(index, start + 1);
    take(letters.slice(start, end));
    [start, width, index] = [end, 0, end - 1];
  }
  take(letters.slice(start));
  return lines.slice(0, limit);
}
