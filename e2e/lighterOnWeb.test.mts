import assert from 'node:assert/strict';
import { spawnSync } from 'node:child_process';
import { createRequire } from 'node:module';
import { test } from 'node:test';

const require = createRequire(import.meta.url);

test('a build fails and names the keys that have matched no file', () => {
  const build = `
    const { resolveRequest, expectAllReplaced } = require('./metro/lighterOnWeb');
    expectAllReplaced();
    const found = { type: 'sourceFile', filePath: require('path').resolve('node_modules/color/index.js') };
    console.log(resolveRequest({ resolveRequest: () => found }, 'color', 'web').filePath);`;
  const { status, stdout, stderr } = spawnSync(process.execPath, ['-e', build], { encoding: 'utf8' });
  assert.match(stdout, /metro.web.color\.js/);
  assert.equal(status, 1);
  assert.match(stderr, /axios\/lib\/adapters\/fetch\.js/);
  assert.doesNotMatch(stderr, /color\/index\.js/);
});

for (const [file, member, name] of [
  ['AnimatedFlatList', 'default', 'Animated.FlatList'],
  ['unused', 'useQueries', 'useQueries'],
] as const) {
  test(`${name}, which is left out, says so by its name`, () => {
    const leftOut = require(`../metro/web/${file}.js`) as Record<string, () => never>;
    assert.throws(leftOut[member]!, {
      name: 'LeftOutOfWebBuildError',
      message: new RegExp(`^${name} is left out`),
    });
  });
}
