import { readFileSync } from 'node:fs';

import { getSvgContent } from '../../pictures/draw';
import { Markup, markup, type Content } from '../markup';
import type { Message } from '../messages';

/** The HTML attribute that makes a button send this message to the app. */
export const messageAttribute = (message: Message) => markup`data-message="${JSON.stringify(message)}"`;

/** An icon from the package lucide-static. It has the colour of the text around it. */
export function icon(name: string): Markup {
  const lines = getSvgContent(readFileSync(`node_modules/lucide-static/icons/${name}.svg`, 'utf8'));
  return markup`<svg class="icon ${name}" viewBox="0 0 24 24" aria-hidden="true">${new Markup(lines)}</svg>`;
}

export const section = (title: string, content: Content, note?: string) => markup`
<section aria-label="${title}">
  <h2>${title}</h2>
  ${note && markup`<p class="note">${note}</p>`}
  ${content}
</section>`;

export type Fact = readonly [name: string, value: string | 0 | false | null | undefined];

/** A list of names and their values. Rows without a value are left out. */
export const factList = (rows: readonly Fact[], look = 'facts') => markup`
<dl class="${look}">
  ${rows.map(([name, value]) => !!value && markup`<div><dt>${name}</dt><dd>${value}</dd></div>`)}
</dl>`;

type Row = { lead?: Content; title: string; detail?: string; value?: Content; message: Message };

/** A row that opens another screen of the app. */
export const linkRow = ({ lead, title, detail, value, message }: Row) => markup`
<button class="row" ${messageAttribute(message)}>
  ${lead}
  <span class="text"><b>${title}</b> ${detail && markup`<small>${detail}</small>`}</span>
  ${value} ${icon('chevron-right')}
</button>`;

export const ratingBadge = (rating: number) =>
  markup`<span class="score" role="img" aria-label="평점 ${rating.toFixed(1)}">${icon('star')}${rating.toFixed(1)}</span>`;

/** A dialog that covers the page. `car.js` opens it while the page's address contains `pageName` with the dialog's name. */
export const subPage = (name: string, title: string, content: Content) => markup`
<dialog data-page="${name}" aria-label="${title}">
  <header>
    <button class="round" data-close aria-label="닫기">${icon('x')}</button>
    <strong>${title}</strong>
  </header>
  ${content}
</dialog>`;
