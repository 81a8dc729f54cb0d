import { readdirSync } from 'node:fs';
import { parseArgs } from 'node:util';

import { buildPhoneScript, runTests } from './build';

const SYSTEMS = ['android', 'ios'];

const { values, positionals: topics } = parseArgs({
  allowPositionals: true,
  options: { system: { type: 'string' }, 'no-build': { type: 'boolean' } },
});
const { system } = values;
if (system && !SYSTEMS.includes(system)) {
  console.error('Usage: npm run test:phone -- [topic …] [--system android|ios] [--no-build]');
  process.exit(1);
}

if (!values['no-build']) (system ? [system] : SYSTEMS).forEach(buildPhoneScript);

const files =
  topics.length > 0
    ? topics.map((topic) => `${topic}.test.mts`)
    : readdirSync('e2e/phone').filter((file) => file.endsWith('.test.mts'));
runTests(
  files.map((file) => `e2e/phone/${file}`),
  { PHONE_SYSTEM: system ?? '' },
);
