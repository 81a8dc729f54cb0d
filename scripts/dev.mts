import { spawn } from 'node:child_process';

import { startServiceOrExit, SERVICE_PORT } from './openService';

// `npm run dev` runs two programs at once: the stand-in service, which restarts after each change of its code, and the
// bundler of Expo, which serves the app.

// Start the service once and close it again, only to find out if another program uses its port. The message about that
// would be hard to find in the output of the bundler.
await (await startServiceOrExit()).close();

const startProgram = (args: string[], stdin: 'inherit' | 'ignore') =>
  spawn(process.execPath, args, {
    stdio: [stdin, 'inherit', 'inherit'],
    env: {
      ...process.env,
      EXPO_NO_TELEMETRY: '1',
      EXPO_PUBLIC_SERVICE_DOMAIN:
        process.env.EXPO_PUBLIC_SERVICE_DOMAIN ?? `kavrin.localhost:${SERVICE_PORT}`,
    },
  });

const programs = [
  startProgram(
    ['node_modules/tsx/dist/cli.mjs', 'watch', '--clear-screen=false', 'scripts/service.mts'],
    'ignore',
  ),
  // Expo reads keys from the terminal, such as "r" for a reload.
  startProgram(['node_modules/expo/bin/cli', 'start', '--web'], 'inherit'),
];

const stopPrograms = () => programs.forEach((program) => program.kill());
// If one program ends, end the other one, too.
for (const program of programs) program.once('exit', stopPrograms);
process.once('SIGINT', stopPrograms);
process.once('SIGTERM', stopPrograms);
