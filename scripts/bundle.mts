import { readdirSync, statSync } from 'node:fs';
import { extname, join } from 'node:path';

import { buildWebApp, run, WEB_ROOT } from './build';
import { weighScripts } from './firstLoad';
import { findProjectFaults } from './nativeProjects';

const PHONES = 'build/phones';

buildWebApp();
run('npx', ['expo', 'export', '--platform', 'android', '--platform', 'ios', '--output-dir', PHONES]);
// With "CI" Expo asks no questions: the generated folders are replaced.
run('npx', ['expo', 'prebuild', '--no-install', '--clean'], { CI: '1' });

const { first, beforeHome } = await weighScripts(WEB_ROOT);
const phoneScripts = readdirSync(PHONES, { recursive: true, encoding: 'utf8' })
  .filter((file) => extname(file) === '.hbc')
  .map((file) => [file.includes('android') ? 'Android' : 'iOS', statSync(join(PHONES, file)).size] as const);

const sizes = [
  ...phoneScripts,
  ['Web, first script (gzip)', first] as const,
  ['Web, before the home tab (gzip)', beforeHome] as const,
];
console.log('\nScripts');
for (const [name, bytes] of sizes) console.log(`${String(Math.round(bytes / 1024)).padStart(6)} KB  ${name}`);

const faults = [...(phoneScripts.length === 2 ? [] : ['A phone script is missing.']), ...findProjectFaults()];
if (faults.length > 0) {
  console.error(faults.join('\n'));
  process.exit(1);
}
