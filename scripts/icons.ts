import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';

const SOURCES = [
  { folder: 'art/app/Icon', file: /\.svg$/ },
  { folder: 'art/app/TabBar', file: /\.svg$/ },
  { folder: 'art/app', file: /^(ico|bookmark)_.*\.svg$/ },
];
const OUTPUT = 'src/ui/icons/iconShapes.ts';
/** The colour of an icon that names none. */
const BLACK = '#181818';

const attribute = (svg: string, name: string) =>
  new RegExp(`^<svg[^>]* ${name}="([^"]*)"`).exec(svg)?.[1] ?? '';

/** Numbers as short as they can be: "5.500" is 5.5, "0.12" is .12. */
const shortenNumbers = (svg: string) =>
  svg
    .replace(/(\.\d*?)0+(?!\d)/g, '$1')
    .replace(/\.(?!\d)/g, '')
    .replace(/(?<![\d.])0\./g, '.');

function shapeOf(file: string): string {
  const svg = readFileSync(file, 'utf8')
    .replace(/<!--.*?-->/gs, '')
    .trim();
  const ids = [...new Set([...svg.matchAll(/ id="([^"]+)"/g)].map((match) => match[1]!))];
  const body = ids.reduce(
    (text, id, index) => text.replaceAll(`"${id}"`, `"g${index}"`).replaceAll(`#${id})`, `#g${index})`),
    svg.replace(/^<svg[^>]*>/, '').replace(/<\/svg>$/, ''),
  );
  const box = Number(attribute(svg, 'viewBox').split(' ')[2]);
  const color = attribute(svg, 'color');
  const fields = [
    `body: '${shortenNumbers(body)}'`,
    ...(color && color !== BLACK ? [`color: '${color}'`] : []),
    ...(box === 24 ? [] : [`box: ${box}`]),
  ];
  return `{ ${fields.join(', ')} }`;
}

/** Writes the shapes of all icons into one table, from which phones and browsers draw them. */
export function writeIcons(): void {
  const files = SOURCES.flatMap(({ folder, file }) =>
    readdirSync(folder)
      .filter((name) => file.test(name))
      .sort()
      .map((name) => join(folder, name)),
  );
  const rows = files.map((file) => `  ${basename(file, '.svg')}: ${shapeOf(file)},`);
  writeFileSync(
    OUTPUT,
    `// Written by \`npm run art\` from art/app. Change the drawings there.
/* prettier-ignore */
export const iconShapes = {
${rows.join('\n')}
};

export type IconName = keyof typeof iconShapes;

/** \`color\` is the icon's own where it is not black, \`box\` the side of its drawing where that is not 24. */
export type IconShape = { body: string; color?: string; box?: number };
`,
  );
  console.log(`${files.length} icons`);
}
