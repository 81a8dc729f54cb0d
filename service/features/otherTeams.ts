import type { Feature } from '../http';
import { answerWithHtml, createRoute } from '../http';
import { Markup, markup, readPageFile, type Content } from '../pages/markup';

const SLOW_PAGE_DELAY = 6000;

const renderPlainPage = (title: string, body: Content, head?: Content) =>
  markup`<!doctype html>
<html lang="ko">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
${head}
<h1>${title}</h1>
${body}`.text;

const renderBridgeScript = () => markup`<script>${new Markup(readPageFile('appBridge.js'))}</script>`;

/**
 * Ordinary web pages, as other teams could build them without thinking of the app: a slow page, a page with links to its
 * own parts, and a page that has moved. They show that the app can handle such pages, too.
 */
export const otherTeams: Feature = [
  createRoute('web', 'GET', 'teams/slow', async () => {
    await new Promise((resolve) => setTimeout(resolve, SLOW_PAGE_DELAY));
    const form = markup`<label>이름 <input></label>`;
    return answerWithHtml(renderPlainPage('느린 페이지', form), {
      'cross-origin-resource-policy': 'same-origin',
    });
  }),
  createRoute('web', 'GET', 'teams/parts', () => {
    const links = ['1', '2', '3'].map((part) => markup`<p id="${part}"><a href="#${part}">${part}부</a></p>`);
    return answerWithHtml(renderPlainPage('여러 부분', links, renderBridgeScript()));
  }),
  createRoute('web', 'GET', 'teams/moved', () =>
    answerWithHtml(renderPlainPage('옮긴 페이지', markup`<script>location.replace('/teams/parts')</script>`)),
  ),
];
