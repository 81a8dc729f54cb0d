import { readdirSync } from 'node:fs';

import { launchBrowser } from './browser';
import { buildWebApp, runTests } from './build';

buildWebApp();
// The first launch on a machine unpacks the browser. Test files that did so side by side would start half of it.
await (await launchBrowser()).close();

const tests = readdirSync('e2e')
  .filter((file) => file.endsWith('.test.mts'))
  .map((file) => `e2e/${file}`);

// Test files run side by side, which would spoil measured times. This one runs alone.
const isTimed = (file: string) => file === 'e2e/firstLoad.test.mts';
runTests(tests.filter((file) => !isTimed(file)));
runTests(tests.filter(isTimed));
