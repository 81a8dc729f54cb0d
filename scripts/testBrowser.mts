import { readdirSync } from 'node:fs';

import { launchBrowser } from './browser';
import { buildWebApp, run } from './build';

buildWebApp();
// The first launch on a machine unpacks the browser. Test files that did so side by side would start half of it.
await (await launchBrowser()).close();

const tests = readdirSync('e2e')
  .filter((file) => file.endsWith('.test.mts'))
  .map((file) => `e2e/${file}`);

/** A file that hangs, or leaves a server running, fails the run and does not keep it from ending. */
const runTests = (files: string[]) =>
  run('npx', [
    'tsx',
    '--test',
    '--test-timeout=600000',
    '--test-force-exit',
    '--test-concurrency=4',
    ...files,
  ]);

// Test files run side by side, which would spoil measured times. This one runs alone.
const isTimed = (file: string) => file === 'e2e/firstLoad.test.mts';
runTests(tests.filter((file) => !isTimed(file)));
runTests(tests.filter(isTimed));
