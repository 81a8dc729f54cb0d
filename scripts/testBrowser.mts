import { readdirSync } from 'node:fs';

import { buildWebApp, run } from './build';

buildWebApp();
const tests = readdirSync('e2e')
  .filter((file) => file.endsWith('.test.mts'))
  .map((file) => `e2e/${file}`);
// Test files run side by side, which would spoil measured times. This one runs alone.
const isTimed = (file: string) => file === 'e2e/firstLoad.test.mts';
run('npx', ['tsx', '--test', ...tests.filter((file) => !isTimed(file))]);
run('npx', ['tsx', '--test', ...tests.filter(isTimed)]);
