import assert from 'node:assert/strict';
import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { test } from 'node:test';

const require = createRequire(import.meta.url);

/**
 * Returns the output of a build in which the module `color` is this file. The build imports no other module of the
 * list.
 */
function buildWith(colorFile: string) {
  const build = `
    const { resolveRequest, expectAllReplaced } = require('./metro/lighterOnWeb');
    expectAllReplaced();
    const found = { type: 'sourceFile', filePath: ${JSON.stringify(colorFile)} };
    console.log(resolveRequest({ resolveRequest: () => found }, 'color', 'web').filePath);`;
  return spawnSync(process.execPath, ['-e', build], { encoding: 'utf8' });
}

test('a build fails if it has not found a module that it replaces, and names that module', () => {
  const { status, stdout, stderr } = buildWith(resolve('node_modules/color/index.js'));
  assert.match(stdout, /metro.web.color\.js/);
  assert.equal(status, 1);
  assert.match(stderr, /axios\/lib\/adapters\/fetch\.js/);
  assert.doesNotMatch(stderr, /color\/index\.js/);
});

test('a build names a replaced module that its package has changed', () => {
  const folder = join(mkdtempSync(join(tmpdir(), 'changed-')), 'node_modules', 'color');
  mkdirSync(folder, { recursive: true });
  writeFileSync(join(folder, 'index.js'), 'module.exports = () => "another one";');
  assert.match(
    buildWith(join(folder, 'index.js')).stderr,
    /has changed these modules[^]*"color\/index\.js": "\w+"/,
  );
});

for (const [file, member, name] of [
  ['AnimatedFlatList', 'default', 'Animated.FlatList'],
  ['unused', 'useQueries', 'useQueries'],
] as const) {
  test(`a call of ${name}, which the web build leaves out, throws an error that names it`, () => {
    const leftOut = require(`../metro/web/${file}.js`) as Record<string, () => never>;
    assert.throws(leftOut[member]!, {
      name: 'LeftOutOfWebBuildError',
      message: new RegExp(`^${name} is left out`),
    });
  });
}
