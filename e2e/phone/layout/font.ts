import { readFileSync } from 'node:fs';

const FAMILIES = ['SpoqaHanSansNeo-Regular', 'SpoqaHanSansNeo-Medium', 'SpoqaHanSansNeo-Bold'];

export const FONT_FILES = FAMILIES.map(
  (family) => `node_modules/spoqa-han-sans/Subset/SpoqaHanSansNeo/${family}.ttf`,
);

/** The width of characters that the font lacks, such as emoji. The system takes them from other fonts. */
const FALLBACK_WIDTH = 1;
/** Characters that take no space of their own, such as accents and the skin colours of emoji. */
const WITHOUT_WIDTH = /[\p{M}\u200b-\u200f\u2060\u{1f3fb}-\u{1f3ff}]/u;

/**
 * Reads the sizes of characters from a TrueType file. All sizes are shares of the font size. A TrueType file consists of
 * tables with names of four letters.
 */
class Font {
  readonly ascent: number;
  readonly descent: number;
  private readonly widths = new Map<number, number>();

  constructor(file: string) {
    const data = readFileSync(file);
    const tableOffsets = new Map<string, number>();
    for (let entry = 12; entry < 12 + 16 * data.readUInt16BE(4); entry += 16)
      tableOffsets.set(data.toString('latin1', entry, entry + 4), data.readUInt32BE(entry + 8));
    const [head, hhea, hmtx, cmap] = ['head', 'hhea', 'hmtx', 'cmap'].map((name) => tableOffsets.get(name)!);
    const unit = data.readUInt16BE(head! + 18);
    this.ascent = data.readInt16BE(hhea! + 4) / unit;
    this.descent = -data.readInt16BE(hhea! + 6) / unit;
    const lastWidth = data.readUInt16BE(hhea! + 34) - 1;
    for (const [character, glyph] of readGlyphs(data, cmap!))
      this.widths.set(character, data.readUInt16BE(hmtx! + 4 * Math.min(glyph, lastWidth)) / unit);
  }

  widthOf(character: string): number {
    const width = this.widths.get(character.codePointAt(0)!);
    return width ?? (WITHOUT_WIDTH.test(character) ? 0 : FALLBACK_WIDTH);
  }
}

/**
 * Returns the number of the drawing ("glyph") for each character of a font. The table "cmap" lists ranges of characters. The
 * loop reads the ranges as OpenType defines its "format 4".
 */
function* readGlyphs(data: Buffer, cmap: number): Generator<[character: number, glyph: number]> {
  const table = cmap + data.readUInt32BE(cmap + 8);
  const size = data.readUInt16BE(table + 6);
  for (let end = table + 14; end < table + 14 + size; end += 2) {
    const [start, delta, range] = [1, 2, 3].map((part) => end + part * size + (part > 0 ? 2 : 0));
    const offset = data.readUInt16BE(range!);
    for (let character = data.readUInt16BE(start!); character <= data.readUInt16BE(end); character += 1) {
      const at = range! + offset + 2 * (character - data.readUInt16BE(start!));
      const glyph = offset === 0 ? character : data.readUInt16BE(at);
      if (glyph !== 0) yield [character, (glyph + data.readUInt16BE(delta!)) & 0xffff];
    }
  }
}

const fonts = new Map<number, Font>();

/** Returns the font of a text. Texts in the system's font get the app's regular font, which is about as wide. */
export function getFont(family: unknown): Font {
  const index = Math.max(FAMILIES.indexOf(String(family)), 0);
  if (!fonts.has(index)) fonts.set(index, new Font(FONT_FILES[index]!));
  return fonts.get(index)!;
}
