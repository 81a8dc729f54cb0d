import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import ts from 'typescript';

const SOURCE = join(__dirname, '..');
const files = readdirSync(SOURCE, { recursive: true, encoding: 'utf8' });

/** Returns the names that the file exports when the app runs, so without its types. */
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

// The type checker reads only one file of each pair. It would not notice that an export is missing in the other file.
test.each(twins)('$file exports what $other does', ({ file, other }) => {
  expect(listExports(file)).toEqual(listExports(other!));
});
