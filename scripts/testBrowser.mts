import { readdirSync } from 'node:fs';

import { launchBrowser } from './browser';
import { buildWebApp, runTests } from './build';

buildWebApp();
// The first launch on a machine unpacks the browser. Test files that did so side by side would start half of it.
await (await launchBrowser()).close();

const tests = readdirSync('e2e')
  .filter((file) => file.endsWith('.test.mts'))
  .map((file) => `e2e/${file}`);

runTests(tests);
