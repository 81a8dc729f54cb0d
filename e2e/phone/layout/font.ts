import { readFileSync } from 'node:fs';

const FAMILIES = ['SpoqaHanSansNeo-Regular', 'SpoqaHanSansNeo-Medium', 'SpoqaHanSansNeo-Bold'];

export const FONT_FILES = FAMILIES.map(
  (family) => `node_modules/spoqa-han-sans/Subset/SpoqaHanSansNeo/${family}.ttf`,
);

/** What another font steps in for is about as wide as it is high. */
const FOREIGN = 1;
const WITHOUT_WIDTH = /[\p{M}\u200b-\u200f\u2060\u{1f3fb}-\u{1f3ff}]/u;

/** How wide each character is, as a share of the font's size. The font has no kerning. */
class Font {
  readonly ascent: number;
  readonly descent: number;
  private readonly widths = new Map<number, number>();

  constructor(file: string) {
    const data = readFileSync(file);
    const tables = new Map<string, number>();
    for (let at = 12; at < 12 + 16 * data.readUInt16BE(4); at += 16)
      tables.set(data.toString('latin1', at, at + 4), data.readUInt32BE(at + 8));
    const [head, hhea, hmtx, cmap] = ['head', 'hhea', 'hmtx', 'cmap'].map((name) => tables.get(name)!);
    const unit = data.readUInt16BE(head! + 18);
    this.ascent = data.readInt16BE(hhea! + 4) / unit;
    this.descent = -data.readInt16BE(hhea! + 6) / unit;
    const lastWidth = data.readUInt16BE(hhea! + 34) - 1;
    for (const [character, glyph] of glyphsOf(data, cmap!))
      this.widths.set(character, data.readUInt16BE(hmtx! + 4 * Math.min(glyph, lastWidth)) / unit);
  }

  widthOf(character: string): number {
    return this.widths.get(character.codePointAt(0)!) ?? (WITHOUT_WIDTH.test(character) ? 0 : FOREIGN);
  }
}

/** The characters of a font and their glyphs, from its first table, which is of format 4. */
function* glyphsOf(data: Buffer, cmap: number): Generator<[character: number, glyph: number]> {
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

/** The system's own font, which a text without a family has, is about as wide as the app's. */
export function fontOf(family: unknown): Font {
  const index = Math.max(FAMILIES.indexOf(String(family)), 0);
  if (!fonts.has(index)) fonts.set(index, new Font(FONT_FILES[index]!));
  return fonts.get(index)!;
}
