import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const read = (file: string) => readFileSync(join(__dirname, '..', file), 'utf8');
const linesOf = (code: string) => code.split('\n').flatMap((line) => line.trim() || []);

/** The examples of the guide that name their file in a comment above. */
const examples = [...read('docs/first-week.md').matchAll(/```tsx?\n(.*?)```/gs)].flatMap(([, block]) =>
  [...block!.matchAll(/^ *\/\/ ([\w/-]+\.tsx?).*\n((?:(?! *\/\/ [\w/-]+\.tsx?).*\n)*)/gm)].map(
    ([, file, code]) => ({ file: file!, code: linesOf(code!) }),
  ),
);

test('the guide has examples', () => expect(examples).not.toEqual([]));

test.each(examples)('the example of $file is still in that file', ({ file, code }) => {
  const source = linesOf(read(existsSync(join(__dirname, '..', file)) ? file : `src/${file}`));
  let next = 0;
  const missing = code.filter((line) => {
    const at = source.indexOf(line, next);
    if (at >= 0) next = at + 1;
    return at < 0;
  });
  expect(missing).toEqual([]);
});
