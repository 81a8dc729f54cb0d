import { FONT_FAMILY } from './draw';

/** Breaks a text into lines of at most this width. The width is estimated: a Korean letter is almost as wide as high. */
function breakLines(text: string, fontSize: number, width: number): string[] {
  return text.split(' ').reduce<string[]>((lines, word) => {
    const line = lines.at(-1);
    if (line && (line.length + 1 + word.length) * fontSize * 0.86 <= width) {
      return [...lines.slice(0, -1), `${line} ${word}`];
    }
    return [...lines, word];
  }, []);
}

type TextBlock = { text: string; x: number; middle: number; fontSize: number; width: number; anchor: string };

/** Draws a text in one or more lines. `middle` is the vertical centre of all lines together. */
export function drawText({ text, x, middle, fontSize, width, anchor }: TextBlock): string {
  const lines = breakLines(text, fontSize, width);
  const lineHeight = fontSize * 1.32;
  const firstBaseline = middle - ((lines.length - 1) * lineHeight) / 2 + fontSize * 0.35;
  return lines
    .map(
      (line, index) =>
        `<text x="${x}" y="${firstBaseline + index * lineHeight}" text-anchor="${anchor}" font-family="${FONT_FAMILY}" font-weight="700" font-size="${fontSize}" fill="#181818">${line}</text>`,
    )
    .join('');
}
