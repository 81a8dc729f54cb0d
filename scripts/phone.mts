import { spawnSync } from 'node:child_process';
import { copyFileSync } from 'node:fs';

import { run } from './build';
import { ADB, findMissing } from './phoneNeeds';

const [system, ...options] = process.argv.slice(2);
if (system !== 'android' && system !== 'ios') {
  console.error('Usage: npm run phone -- android|ios [--device]');
  process.exit(1);
}

const missing = await findMissing(system);
if (missing.length > 0) {
  console.error(`\n${missing.map((remedy) => `✗ ${remedy}`).join('\n\n')}\n`);
  process.exit(1);
}

const online = { EXPO_OFFLINE: undefined };
// With "CI" Expo asks no questions: the generated folder is replaced.
run('npx', ['expo', 'prebuild', '--clean', '--platform', system], { ...online, CI: '1' });
run('npx', ['expo', `run:${system}`, '--no-bundler', ...options], online);

// The next project then has the same versions of all pods.
if (system === 'ios') copyFileSync('ios/Podfile.lock', 'native/Podfile.lock');

if (system === 'android') {
  // A phone on a cable asks itself for the script. Expo ends this way to the computer together with its command.
  const devices = spawnSync(ADB, ['devices'], { encoding: 'utf8' }).stdout.matchAll(/^(\S+)\tdevice$/gm);
  for (const [, device] of devices) run(ADB, ['-s', device!, 'reverse', 'tcp:8081', 'tcp:8081']);
  console.log('If the app says "Unable to load script", press "Reload".');
}
