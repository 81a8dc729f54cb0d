/*
 * Builds the script of each tested system unless told not to, then runs the phone tests found for
 * the given topics.
 */
import { parseArgs } from 'node:util';

import { buildPhoneScript, findTests, runTests } from './build';

const SYSTEMS = ['android', 'ios'];

/**
 * `parseArgs` throws on an unknown option, so the usage text below appears only for a wrong
 * system.
 */
const { values, positionals: topics } = parseArgs({
  allowPositionals: true,
  options: { system: { type: 'string' }, 'no-build': { type: 'boolean' } },
});
const { system } = values;
if (system && !SYSTEMS.includes(system)) {
  console.error('Usage: npm run test:phone -- [topic …] [--system android|ios] [--no-build]');
  process.exit(1);
}

const tests = findTests('e2e/phone', topics);
const testedSystems = system ? [system] : SYSTEMS;
if (!values['no-build']) testedSystems.forEach(buildPhoneScript);
runTests(tests, { PHONE_SYSTEM: system ?? '' });
