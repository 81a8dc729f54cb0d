import { existsSync, mkdirSync } from 'node:fs';
import { parseArgs } from 'node:util';

import { launchBrowser, PHONE, signIn } from './browser';
import { buildGallery, buildWebApp, WEB_ROOT } from './build';
import { startService } from '../service/server';

const USAGE = `npm run look -- <address> [--member [e-mail]] [--width 390] [--wait 1500] [--build] [--full] [--gallery]`;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    member: { type: 'boolean' },
    width: { type: 'string', default: '390' },
    wait: { type: 'string', default: '1500' },
    build: { type: 'boolean' },
    full: { type: 'boolean' },
    gallery: { type: 'boolean' },
  },
});
const [address, email] = positionals;
if (!address) {
  console.error(USAGE);
  process.exit(2);
}

const webRoot = values.gallery ? `${WEB_ROOT}-gallery` : WEB_ROOT;
if (values.build || !existsSync(webRoot)) {
  if (values.gallery) buildGallery(webRoot);
  else buildWebApp({ isQuick: true });
}
const service = await startService({ webRoot });
const browser = await launchBrowser();
const context = await browser.newContext({
  ...PHONE,
  viewport: { ...PHONE.viewport, width: Number(values.width) },
});
if (values.member) await signIn(context, service.port, email);
const page = await context.newPage();
page.on('console', (message) => {
  if (message.type() === 'error') console.error(`page: ${message.text()}`);
});
page.on('pageerror', (failure) => console.error(`page: ${failure}`));
await page.goto(new URL(address, `http://localhost:${service.port}`).href);
await page.waitForTimeout(Number(values.wait));

mkdirSync('screenshots', { recursive: true });
const name = address.replace(/[^\p{L}\d]+/gu, '-').replace(/^-|-$/g, '') || 'start';
const file = `screenshots/${name}${values.member ? '-member' : ''}.png`;
await page.screenshot({ path: file, fullPage: values.full });
console.log(file);
await browser.close();
await service.close();
