import { getHostOrigin } from '../addresses';
import { html, on, type Answer, type ServiceRequest } from '../http';
import { renderDocument } from './document';
import { markup } from './markup';
import type { Control, Message } from './messages';
import { createDeveloperPanel } from './panel';

/** A row that opens something: another page, or what the app does on a message. */
export type Row = { title: string; text: string; picture?: string } & (
  { href: string } | { message: Message }
);

/** What a member hands in, once. */
export type Application = {
  label: string;
  /** What the app is told once the service has taken it. */
  successMessage: Message;
  /** What the app is told when nobody is signed in. */
  signedOutMessage: Message;
};

/** The way back into the app's web version, for a page outside of the app. */
type BackLink = { label: string; href: string };

export const createBackLink = (request: ServiceRequest): BackLink => ({
  label: '카브린으로 돌아가기',
  href: getHostOrigin(request, 'm'),
});

export type PageContent = {
  title: string;
  lead: string;
  /** Address of the picture at the top. */
  picture?: string;
  points?: readonly string[];
  rows?: readonly Row[];
  /** Things to tick before the button works: all of them, or the one that is voted for. */
  choices?: { pick: 'all' | 'one'; names: readonly string[] };
  /** Each unfolds its answer. */
  questions?: readonly (readonly [question: string, answer: string])[];
  /** The page's one big button. */
  action?: Control | Application | BackLink;
  /** Small print under that button. */
  footnote?: string;
  /** Every message that the page can post, for the panel of those who develop the app. */
  controls?: readonly Control[];
  /** A page that the app shows without a header has an arrow of its own, which posts this target. */
  backTarget?: string;
  isDark?: boolean;
};

const renderPicture = (address: string | undefined) => address && markup`<img src="${address}" alt="">`;

function renderRow({ title, text, picture: address, ...row }: Row) {
  const content = markup`${renderPicture(address)}<span><b>${title}</b>${text}</span>`;
  return 'href' in row
    ? markup`<a class="row" href="${row.href}">${content}</a>`
    : markup`<button class="row" data-message="${JSON.stringify(row.message)}">${content}</button>`;
}

const renderQuestion = ([question, answer]: readonly [string, string]) =>
  markup`<details><summary>${question}</summary><p>${answer}</p></details>`;

const createChoiceRenderer = (pick: 'all' | 'one') => (name: string) =>
  markup`<label><input type="${pick === 'all' ? 'checkbox' : 'radio'}" name="choice">${name}</label>`;

function renderActionButton(action: Control | Application | BackLink) {
  // The app opens such a page in a tab of its own, which may close itself. Any other tab follows the link.
  if ('href' in action) return markup`<a href="${action.href}" onclick="window.close()">${action.label}</a>`;
  if ('message' in action)
    return markup`<button data-message="${JSON.stringify(action.message)}">${action.label}</button>`;
  const { label, successMessage: taken, signedOutMessage: refused } = action;
  return markup`<button id="apply" data-taken="${JSON.stringify(taken)}" data-refused="${JSON.stringify(refused)}">${label}</button>`;
}

/** A page of the service, with something to read and one thing to do. */
export function renderPage(request: ServiceRequest, content: PageContent): Answer {
  const { title, lead, points, rows, choices, questions, action, footnote, backTarget, isDark } = content;
  const panel = createDeveloperPanel(request, content.controls ?? []);
  const body = markup`<div class="page${isDark && ' dark'}">
${backTarget && markup`<header><button aria-label="뒤로 가기" data-message="${JSON.stringify({ target: backTarget })}"></button></header>`}
${content.picture && markup`<img class="picture" src="${content.picture}" alt="">`}
<main>
<h1>${title}</h1>
<p class="lead">${lead}</p>
${points && markup`<ul class="points">${points.map((point) => markup`<li>${point}</li>`)}</ul>`}
${rows && markup`<div class="rows">${rows.map(renderRow)}</div>`}
${choices && markup`<div class="choices">${choices.names.map(createChoiceRenderer(choices.pick))}</div>`}
${questions && markup`<div class="questions">${questions.map(renderQuestion)}</div>`}
</main>
${action && markup`<footer>${renderActionButton(action)}${footnote && markup`<p>${footnote}</p>`}</footer>`}
${panel?.markup}
</div>`;
  const head = { title, styles: ['reset.css', 'page.css', ...(panel?.styles ?? [])], script: 'page.js' };
  return html(renderDocument(head, body).text);
}

export const webPageRoute = (path: string, content: (request: ServiceRequest) => PageContent) =>
  on('web', 'GET', path, (request) => renderPage(request, content(request)));
