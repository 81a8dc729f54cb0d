import { readFileSync } from 'node:fs';

/** A style sheet or a script of the pages, by its path from this folder. */
export const readPageFile = (name: string) => readFileSync(`service/pages/${name}`, 'utf8');

export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** HTML that is safe as it stands. */
export class Markup {
  constructor(readonly text: string) {}
}

export type Content = Markup | string | number | false | null | undefined | readonly Content[];

function toText(content: Content): string {
  if (content instanceof Markup) return content.text;
  if (Array.isArray(content)) return content.map(toText).join('');
  return content || content === 0 ? escapeHtml(String(content)) : '';
}

/** A template of HTML. Whatever is put into it is escaped, unless it is markup itself. */
export const markup = (parts: TemplateStringsArray, ...values: Content[]) =>
  new Markup(parts.map((part, index) => part + toText(values[index])).join(''));
