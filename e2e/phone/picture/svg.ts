type Attributes = Record<string, string | number | undefined>;

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
export const escapeXml = (text: string) => text.replace(/[&<>"]/g, (character) => ENTITIES[character]!);

/** Returns the text of an SVG element. `content` are the texts of the elements inside. */
export function tag(name: string, attributes: Attributes, ...content: string[]): string {
  const attributeText = Object.entries(attributes)
    .filter(([, value]) => value !== undefined)
    .map(([key, value]) => ` ${key}="${escapeXml(String(value))}"`)
    .join('');
  return `<${name}${attributeText}>${content.join('')}</${name}>`;
}

/** Converts a colour of React Native, which is the number 0xaarrggbb, to a colour for SVG. */
export function toSvgColor(value: unknown): string {
  if (typeof value !== 'number') return String(value ?? 'none');
  const [alpha, red, green, blue] = [24, 16, 8, 0].map((shift) => (value >>> shift) & 255);
  return `rgba(${red},${green},${blue},${(alpha! / 255).toFixed(3)})`;
}
