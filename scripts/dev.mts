import { spawn } from 'node:child_process';

import { openService, PORT } from './openService';

// Says at once if the port is taken: below, the message would drown in the output of the bundler.
await (await openService()).close();

const start = (args: string[], stdin: 'inherit' | 'ignore') =>
  spawn(process.execPath, args, {
    stdio: [stdin, 'inherit', 'inherit'],
    env: {
      ...process.env,
      EXPO_NO_TELEMETRY: '1',
      EXPO_PUBLIC_SERVICE_DOMAIN: process.env.EXPO_PUBLIC_SERVICE_DOMAIN ?? `kavrin.localhost:${PORT}`,
    },
  });

const programs = [
  start(['node_modules/tsx/dist/cli.mjs', 'watch', '--clear-screen=false', 'scripts/service.mts'], 'ignore'),
  start(['node_modules/expo/bin/cli', 'start', '--web'], 'inherit'),
];

// When one of them ends, so does the other.
const stop = () => programs.forEach((program) => program.kill());
for (const program of programs) program.once('exit', stop);
process.once('SIGINT', stop);
process.once('SIGTERM', stop);
