import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import ts from 'typescript';

const SOURCE = join(__dirname, '..');
const files = readdirSync(SOURCE, { recursive: true, encoding: 'utf8' });

/** The names that are still there when the app runs: types have gone. */
function listExports(file: string): string[] {
  const { outputText } = ts.transpileModule(readFileSync(join(SOURCE, file), 'utf8'), {
    fileName: file,
    compilerOptions: { module: ts.ModuleKind.CommonJS, jsx: ts.JsxEmit.Preserve },
  });
  const names = [...outputText.matchAll(/\bexports(?:\.|, ")(\w+)/g)].map(([, name]) => name!);
  return [...new Set(names)].toSorted();
}

const twins = files.flatMap((file) => {
  const base = /^(.+)\.(?:native|web)\.tsx?$/.exec(file)?.[1];
  const other = files.find((each) => each === `${base}.ts` || each === `${base}.tsx`);
  return base ? [{ file, other }] : [];
});

// The compiler sees only one of the two. What the other lacks would be missing on the systems that run it.
test.each(twins)('$file exports what $other does', ({ file, other }) => {
  expect(listExports(file)).toEqual(listExports(other!));
});
