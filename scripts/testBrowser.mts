import { parseArgs } from 'node:util';

import { launchBrowser } from './browser';
import { buildWebApp, findTests, runTests } from './build';

// npm run test:browser -- [topic …] [--no-build]
const { values, positionals: topics } = parseArgs({
  allowPositionals: true,
  options: { 'no-build': { type: 'boolean' } },
});

const tests = findTests('e2e', topics);
if (!values['no-build']) buildWebApp();
// The first launch on a machine unpacks the browser. Do that before the test files run in parallel: the second one would
// start a browser that the first one is still unpacking.
await (await launchBrowser()).close();
runTests(tests);
