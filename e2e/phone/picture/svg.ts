type Attributes = Record<string, string | number | undefined>;

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
export const escape = (text: string) => text.replace(/[&<>"]/g, (character) => ENTITIES[character]!);

export function tag(name: string, attributes: Attributes, ...content: string[]): string {
  const listed = Object.entries(attributes).filter(([, value]) => value !== undefined);
  const written = listed.map(([key, value]) => ` ${key}="${escape(String(value))}"`).join('');
  return `<${name}${written}>${content.join('')}</${name}>`;
}

/** React Native hands colors over as 0xaarrggbb. */
export function colorOf(value: unknown): string {
  if (typeof value !== 'number') return String(value ?? 'none');
  const [alpha, red, green, blue] = [24, 16, 8, 0].map((shift) => (value >>> shift) & 255);
  return `rgba(${red},${green},${blue},${(alpha! / 255).toFixed(3)})`;
}
