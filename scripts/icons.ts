/*
 * Turns SVG drawings into TypeScript tables and writes these as three source files. Each drawing
 * is read, stripped of its outer tag and shortened to one row, with the file name as its key. A
 * row holds a colour or box only where it differs from the default, so code that draws the shapes
 * has to supply the defaults.
 */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';

const OUTPUT = 'src/ui/icons';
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
  // The patterns for the outer tag match only at the start of the text, so leading comments and
  // spaces have to go first.
  const svg = readFileSync(file, 'utf8')
    .replace(/<!--.*?-->/gs, '')
    .trim();
  // Ids become g0, g1 and so on in order of appearance, in their definitions and in references
  // such as url(#id).
  const ids = [...new Set([...svg.matchAll(/ id="([^"]+)"/g)].map((match) => match[1]!))];
  const body = ids.reduce(
    (text, id, index) => text.replaceAll(`"${id}"`, `"g${index}"`).replaceAll(`#${id})`, `#g${index})`),
    svg.replace(/^<svg[^>]*>/, '').replace(/<\/svg>$/, ''),
  );
  // The third number is the width: "0 0 32 32" gives box: 32, while 24 is left out.
  const box = Number(attribute(svg, 'viewBox').split(' ')[2]);
  const color = attribute(svg, 'color');
  const fields = [
    `body: '${shortenNumbers(body)}'`,
    ...(color && color !== BLACK ? [`color: '${color}'`] : []),
    ...(box === 24 ? [] : [`box: ${box}`]),
  ];
  return `{ ${fields.join(', ')} }`;
}

/** The table of all icons in these folders. */
function tableOf(name: string, folders: string[]): string {
  const files = folders.flatMap((folder) =>
    readdirSync(folder)
      .filter((file) => file.endsWith('.svg'))
      .sort()
      .map((file) => join(folder, file)),
  );
  console.log(`${files.length} ${name}`);
  // File names become unquoted keys, so a hyphen in one would break the table.
  const rows = files.map((file) => `  ${basename(file, '.svg')}: ${shapeOf(file)},`);
  return `// Written by \`npm run art\` from art/app. Change the drawings there.
/* prettier-ignore */
export const ${name} = {
${rows.join('\n')}
};
`;
}

/** Writes the shapes of all icons, from which phones and browsers draw them. */
export function writeIcons(): void {
  writeFileSync(
    join(OUTPUT, 'iconShapes.ts'),
    `${tableOf('iconShapes', ['art/app/Icon', 'art/app/TabBar', 'art/app'])}
export type IconName = keyof typeof iconShapes;

/** \`color\` is the icon's own where it is not black, \`box\` the side of its drawing where that is not 24. */
export type IconShape = { body: string; color?: string; box?: number };
`,
  );
  writeFileSync(join(OUTPUT, 'reviewShapes.ts'), tableOf('reviewShapes', ['art/app/Review']));
  writeFileSync(join(OUTPUT, 'compareShapes.ts'), tableOf('compareShapes', ['art/app/Compare']));
}
