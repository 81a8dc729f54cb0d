import { readdirSync, readFileSync } from 'node:fs';

import { OPERATOR } from '@/core/config/operator';

import { answerWithHtml, createRoute, type Feature } from '../http';
import { escapeHtml, readPageFile } from '../pages/markup';

const PLACEHOLDERS: Record<string, string> = {
  operatorName: OPERATOR.name,
  operatorAddress: OPERATOR.address,
  operatorPhone: OPERATOR.phone,
  operatorEmail: OPERATOR.email,
  privacyOfficer: OPERATOR.privacyOfficer,
  locationOfficer: OPERATOR.locationOfficer,
};

/** Creates a function that puts a text into an HTML element, and the text's **bold** parts into `<b>`. */
const createTagRenderer = (name: string) => (text: string) =>
  `<${name}>${escapeHtml(text.trim()).replace(/\*\*(.+?)\*\*/g, '<b>$1</b>')}</${name}>`;

const splitCells = (line: string) => line.split('|').slice(1, -1);

/** A Markdown table as HTML. Each cell has the name of its column, which narrow screens show inside the cell. */
function renderTable([head = '', _separator, ...rows]: string[]): string {
  const columns = splitCells(head);
  const renderCell = (text: string, index: number) =>
    createTagRenderer('td')(text).replace(
      '<td',
      `<td data-column="${escapeHtml(columns[index]?.trim() ?? '')}"`,
    );
  const body = rows.map((row) => `<tr>${splitCells(row).map(renderCell).join('')}</tr>`);
  return `<table><tr>${columns.map(createTagRenderer('th')).join('')}</tr>${body.join('')}</table>`;
}

/** A block of Markdown as HTML. It is a heading, a table, a list or a paragraph: the policies use nothing else. */
function renderBlock(block: string): string {
  const lines = block.split('\n');
  const headingMarks = /^#+(?= )/.exec(block)?.[0];
  if (headingMarks) {
    return createTagRenderer(`h${headingMarks.length}`)(block.slice(headingMarks.length));
  }
  if (block.startsWith('|')) return renderTable(lines);
  const items = lines.map((line) => createTagRenderer('li')(line.replace(/^(-|\d+\.) /, ''))).join('');
  if (block.startsWith('- ')) return `<ul>${items}</ul>`;
  if (block.startsWith('1. ')) return `<ol>${items}</ol>`;
  return createTagRenderer('p')(block);
}

function renderPolicy(name: string) {
  const text = readFileSync(`service/data/policies/${name}.md`, 'utf8').replace(
    /\{\{(\w+)\}\}/g,
    (placeholder, key: string) => PLACEHOLDERS[key] ?? placeholder,
  );
  const blocks = text.trim().split('\n\n');
  return answerWithHtml(`<!doctype html>
<html lang="ko">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
${createTagRenderer('title')(blocks[0]!.replace('#', ''))}
<link rel="icon" href="data:,">
<script>${readPageFile('appBridge.js')}</script>
<style>${readPageFile('base.css')}${readPageFile('policy.css')}</style>
</head>
<body><main>${blocks.map(renderBlock).join('\n')}</main></body>
</html>`);
}

const policyNames = readdirSync('service/data/policies').map((file) => file.replace('.md', ''));

export const policies: Feature = policyNames.map((name) =>
  createRoute('web', 'GET', `static/${name}.html`, () => renderPolicy(name)),
);
