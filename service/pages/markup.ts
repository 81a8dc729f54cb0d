import { readFileSync } from 'node:fs';

/** The content of a style sheet or a script, by its path in `service/pages/`. */
export const readPageFile = (name: string) => readFileSync(`service/pages/${name}`, 'utf8');

export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** Safe HTML: all texts in it are escaped already. */
export class Markup {
  constructor(readonly text: string) {}
}

export type Content = Markup | string | number | false | null | undefined | readonly Content[];

function toText(content: Content): string {
  if (content instanceof Markup) return content.text;
  if (Array.isArray(content)) return content.map(toText).join('');
  return content || content === 0 ? escapeHtml(String(content)) : '';
}

/** A template for HTML: markup`<b>${name}</b>`. All values are escaped, except those that are `Markup` themselves. */
export const markup = (parts: TemplateStringsArray, ...values: Content[]) =>
  new Markup(parts.map((part, index) => part + toText(values[index])).join(''));
