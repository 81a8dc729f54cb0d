import { once } from 'node:events';
import { existsSync, readdirSync, statSync } from 'node:fs';
import { createServer } from 'node:net';
import { join } from 'node:path';
import { after } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';

import type { Browser, BrowserContextOptions, Page } from 'playwright-core';

import { PATIENCE } from './patience.mts';
import { launchBrowser, PHONE } from '../scripts/browser';
import { buildGallery, WEB_ROOT } from '../scripts/build';
import { startService, type Service } from '../service/server';

const ROOT = `${WEB_ROOT}-gallery`;
/**
 * A port that no other program uses: systems take higher ports for outgoing connections. `buildIfOutdated` explains the
 * lock.
 */
const LOCK_PORT = 18_399;

type Gallery = { browser: Browser; service: Service };
/** All tests of a file share the gallery. */
let startedGallery: Promise<Gallery> | undefined;

/**
 * Opens one exhibit of the gallery (see `gallery/index.tsx`) in a new browser session. By default the browser is a phone.
 */
export async function openGallery(exhibit: string, options: BrowserContextOptions = PHONE): Promise<Page> {
  startedGallery ??= startGallery();
  const { browser, service } = await startedGallery;
  const context = await browser.newContext(options);
  context.setDefaultTimeout(PATIENCE);
  const page = await context.newPage();
  await page.goto(`http://localhost:${service.port}/?show=${exhibit}`);
  return page;
}

after(async () => {
  const gallery = await startedGallery;
  await gallery?.browser.close();
  await gallery?.service.close();
});

async function startGallery(): Promise<Gallery> {
  await buildIfOutdated();
  return { browser: await launchBrowser(), service: await startService({ webRoot: ROOT }) };
}

/**
 * Builds the gallery if its sources have changed. Test files run in parallel, but only one of them may build at a time. So
 * each opens a server on the same port first. That serves as a lock: only one program can use the port, and the system
 * frees the port even if the program crashes.
 */
async function buildIfOutdated(): Promise<void> {
  const lock = createServer().listen(LOCK_PORT, '127.0.0.1');
  try {
    await once(lock, 'listening');
  } catch (failure) {
    if ((failure as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw failure;
    // Another test file is building. Try again until it has finished.
    await wait(500);
    return buildIfOutdated();
  }
  if (!isUpToDate()) buildGallery(ROOT);
  lock.close();
}

/** True if the gallery was built after the last change of a file that it contains. */
function isUpToDate(): boolean {
  // The build writes this file last. After an interrupted build it is missing.
  const lastBuiltFile = join(ROOT, 'metadata.json');
  if (!existsSync(lastBuiltFile)) return false;
  const builtAt = statSync(lastBuiltFile).mtimeMs;
  return ['src', 'public', 'metro', 'e2e/gallery'].every((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).every(
      (file) => /^(public|\.expo)/.test(file) || statSync(join(folder, file)).mtimeMs < builtAt,
    ),
  );
}
