import { readdirSync, statSync } from 'node:fs';
import { extname, join } from 'node:path';

import { buildWebApp, runCommand, WEB_ROOT } from './build';
import { measureScriptSizes } from './firstLoad';
import { findProjectFaults } from './nativeProjects';

// `npm run bundle` builds the app for all systems, prints the sizes of the scripts, and checks the generated projects
// for Gradle and Xcode.

const PHONES = 'build/phones';

buildWebApp();
runCommand('npx', ['expo', 'export', '--platform', 'android', '--platform', 'ios', '--output-dir', PHONES]);
// "CI" makes Expo replace the folders `android/` and `ios/` without asking.
runCommand('npx', ['expo', 'prebuild', '--no-install', '--clean'], { CI: '1' });

const { first, beforeHome } = await measureScriptSizes(WEB_ROOT);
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
