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
// The first launch on a machine unpacks the browser. Test files that did so side by side would start half of it.
await (await launchBrowser()).close();
runTests(tests);
