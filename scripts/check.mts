import { spawnSync } from 'node:child_process';

// `npm run check`. Runs all checks, also if one of them fails, so that one run shows everything there is to correct.
const CHECKS = ['tsc --noEmit', 'npm run lint', 'prettier --check .', 'depcruise src service scripts'];

const failedChecks = CHECKS.filter((command) => {
  const { status } = spawnSync(command, { shell: true, stdio: 'inherit' });
  return status !== 0;
});
if (failedChecks.length > 0) {
  console.error(`\nFailed: ${failedChecks.join(', ')}`);
  process.exit(1);
}
