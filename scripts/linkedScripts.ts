import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import * as routes from '../src/core/navigation/routeNames';
import { LINK_PATHS } from '../src/integrations/links/linkPaths';

const SCRIPTS = '/_expo/static/js/web/';
const IMPORT = /lazyScreen\(\s*\(\) => import\('[^']*\/(\w+)'\)/.source;

/** The module of each screen, as the route table names it. A screen that has a constant of its own is found by that. */
function modulesOfScreens(): Map<string, string | undefined> {
  const sources = ['homeScreen.ts', 'routeTables.tsx'].map((name) =>
    readFileSync(`src/shell/${name}`, 'utf8'),
  );
  const source = sources.join('\n');
  const constants = new Map(
    [...source.matchAll(new RegExp(`const (\\w+) = ${IMPORT}`, 'g'))].map(([, name, module]) => [
      name,
      module,
    ]),
  );
  const rows = source.matchAll(new RegExp(`\\[routes\\.(\\w+)\\]: (?:${IMPORT}|(\\w+),)`, 'g'));
  return new Map(
    [...rows].map(([, route, module, constant]) => [
      String(Object.entries(routes).find(([name]) => name === route)?.[1]),
      module ?? constants.get(constant),
    ]),
  );
}

/** In the order in which the app tries them: a word before a parameter in its place. */
const inOrder = [...LINK_PATHS].sort((one, other) => {
  const [first, second] = [one, other].map(({ path }) => path.replace(/:\w+\??/g, '~'));
  return first! < second! ? -1 : 1;
});

const toPattern = (path: string) => `^/${path.replace(/\/:\w+\??/g, '(?:/[^/]*)?')}/?$`;

/** For each address of a link: its pattern, and the file with the script of its screen. */
export function listLinkedScripts(files: readonly string[]): [pattern: string, file: string][] {
  const modules = modulesOfScreens();
  const home = modules.get(routes.RECOMMEND);
  const addresses = inOrder.map(({ path, route }) => [toPattern(path), modules.get(route) ?? home] as const);
  return [['^/$', home] as const, ...addresses].map(([pattern, module]) => {
    const file = files.find((name) => name.startsWith(`${module}-`));
    if (!file) throw new Error(`No script was built for the screen at ${pattern}.`);
    return [pattern, file];
  });
}

/** Has the page ask for the script of the screen in its address at once, and not only when the app runs. */
export function askForLinkedScripts(webRoot: string): void {
  const page = join(webRoot, 'index.html');
  const table = JSON.stringify(listLinkedScripts(readdirSync(join(webRoot, SCRIPTS))));
  const script = `<script>
for (const [path, file] of ${table}) {
  if (!new RegExp(path).test(location.pathname)) continue;
  document.head.append(Object.assign(document.createElement('link'), { rel: 'preload', as: 'script', href: '${SCRIPTS}' + file }));
  break;
}
</script>`;
  writeFileSync(
    page,
    readFileSync(page, 'utf8').replace('</head>', () => `${script}</head>`),
  );
}
