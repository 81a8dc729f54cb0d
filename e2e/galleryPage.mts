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
/** A port that systems do not give to programs by themselves. */
const TURN_PORT = 18_399;

type Gallery = { browser: Browser; service: Service };
let opened: Promise<Gallery> | undefined;

/** Opens one exhibit of the gallery in a fresh browser session: a phone, unless told otherwise. */
export async function openGallery(exhibit: string, options: BrowserContextOptions = PHONE): Promise<Page> {
  opened ??= open();
  const { browser, service } = await opened;
  const context = await browser.newContext(options);
  context.setDefaultTimeout(PATIENCE);
  const page = await context.newPage();
  await page.goto(`http://localhost:${service.port}/?show=${exhibit}`);
  return page;
}

after(async () => {
  const gallery = await opened;
  await gallery?.browser.close();
  await gallery?.service.close();
});

async function open(): Promise<Gallery> {
  await build();
  return { browser: await launchBrowser(), service: await startService({ webRoot: ROOT }) };
}

/**
 * Test files run side by side, but only one may build the gallery while the others wait. A port serves as the
 * lock: only one program can listen there, and the system frees it even if that program crashes.
 */
async function build(): Promise<void> {
  const turn = createServer().listen(TURN_PORT, '127.0.0.1');
  try {
    await once(turn, 'listening');
  } catch (failure) {
    if ((failure as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw failure;
    await wait(500);
    return build();
  }
  if (!isFresh()) buildGallery(ROOT);
  turn.close();
}

function isFresh(): boolean {
  // Unlike index.html, this file is missing after a build that was interrupted.
  const list = join(ROOT, 'metadata.json');
  if (!existsSync(list)) return false;
  const builtAt = statSync(list).mtimeMs;
  return ['src', 'public', 'metro', 'e2e/gallery'].every((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).every(
      (file) => /^(public|\.expo)/.test(file) || statSync(join(folder, file)).mtimeMs < builtAt,
    ),
  );
}
