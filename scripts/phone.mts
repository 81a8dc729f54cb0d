import { spawnSync } from 'node:child_process';
import { copyFileSync } from 'node:fs';

import { runCommand } from './build';
import { ADB, findMissingRequirements } from './phoneNeeds';

const [system, ...options] = process.argv.slice(2);
if (system !== 'android' && system !== 'ios') {
  console.error('Usage: npm run phone -- android|ios [--device]');
  process.exit(1);
}

const missing = await findMissingRequirements(system);
if (missing.length > 0) {
  console.error(`\n${missing.map((remedy) => `✗ ${remedy}`).join('\n\n')}\n`);
  process.exit(1);
}

const online = { EXPO_OFFLINE: undefined };
// "CI" makes Expo replace the folder of the native project without asking.
runCommand('npx', ['expo', 'prebuild', '--clean', '--platform', system], { ...online, CI: '1' });
runCommand('npx', ['expo', `run:${system}`, '--no-bundler', ...options], online);

// Prebuild copies this file into the next project, which then has the same versions of all pods.
if (system === 'ios') copyFileSync('ios/Podfile.lock', 'native/Podfile.lock');

if (system === 'android') {
  // The app requests its script at port 8081 of the phone itself. Forward that port to the bundler on this computer. Expo
  // does so, too, but only until its command above ends.
  const { stdout } = spawnSync(ADB, ['devices'], { encoding: 'utf8' });
  for (const [, device] of stdout.matchAll(/^(\S+)\tdevice$/gm))
    runCommand(ADB, ['-s', device!, 'reverse', 'tcp:8081', 'tcp:8081']);
  console.log('If the app says "Unable to load script", press "Reload".');
}
