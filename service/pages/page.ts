import { getHostOrigin } from '../addresses';
import { answerWithHtml, createRoute, type Answer, type ServiceRequest } from '../http';
import { renderDocument } from './document';
import { markup } from './markup';
import type { Control, Message } from './messages';
import { createDeveloperPanel } from './panel';

/** A row that opens another page, or sends a message to the app. */
export type Row = { title: string; text: string; picture?: string } & (
  { href: string } | { message: Message }
);

/** A button with which a member applies for what the page offers. Each member can do that only once on each page. */
export type ApplicationButton = {
  label: string;
  /** The message to the app after the service has stored the application. */
  successMessage: Message;
  /** The message to the app if nobody is signed in. */
  signedOutMessage: Message;
};

/** A link back to the mobile web, for pages that are open outside of the app. */
type BackLink = { label: string; href: string };

export const createBackLink = (request: ServiceRequest): BackLink => ({
  label: '카브린으로 돌아가기',
  href: getHostOrigin(request, 'm'),
});

export type PageContent = {
  title: string;
  lead: string;
  /** The address of the picture at the top. */
  picture?: string;
  points?: readonly string[];
  rows?: readonly Row[];
  /** The user has to tick all of these choices, or to pick one, before the large button can be pressed. */
  choices?: { pick: 'all' | 'one'; names: readonly string[] };
  /** Frequent questions. A tap on a question shows its answer. */
  questions?: readonly (readonly [question: string, answer: string])[];
  /** The large button at the bottom of the page. */
  action?: Control | ApplicationButton | BackLink;
  /** A small text below the button. */
  footnote?: string;
  /** All messages that the page can send. Only the developers' panel shows them: see `createDeveloperPanel`. */
  controls?: readonly Control[];
  /** For pages that the app shows without a header: adds a back button, which sends the app a message with this target. */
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

function renderActionButton(action: Control | ApplicationButton | BackLink) {
  // If the app has opened this page in a new tab, `window.close` closes the tab. In any other tab it has no effect, and the
  // browser follows the link.
  if ('href' in action) return markup`<a href="${action.href}" onclick="window.close()">${action.label}</a>`;
  if ('message' in action)
    return markup`<button data-message="${JSON.stringify(action.message)}">${action.label}</button>`;
  const { label, successMessage, signedOutMessage } = action;
  return markup`<button id="apply" data-taken="${JSON.stringify(successMessage)}" data-refused="${JSON.stringify(signedOutMessage)}">${label}</button>`;
}

/** An ordinary hosted page: a text, sometimes with a list or questions, and one large button. */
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
  return answerWithHtml(renderDocument(head, body).text);
}

/** Creates the route of an ordinary hosted page on the service's website. */
export const createWebPageRoute = (path: string, content: (request: ServiceRequest) => PageContent) =>
  createRoute('web', 'GET', path, (request) => renderPage(request, content(request)));
