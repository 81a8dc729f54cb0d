import { existsSync, mkdirSync } from 'node:fs';
import { parseArgs } from 'node:util';

import sharp from 'sharp';

import { keepFromEarlier, launchBrowser, PHONE, RETURNING_VISITOR, signIn } from './browser';
import { buildGallery, buildWebApp, WEB_ROOT } from './build';
import { startService } from '../service/server';

const USAGE = `npm run look -- <address> [<address> …] [options]

  --member [e-mail]    signed in, by default as hong@example.com
  --width 320,390,700  one screenshot for each width; the default is 390
  --height 2400        a taller window, to see more of a long screen
  --first-visit        with the offer to install the app, the message and the ad
  --wait 1500          milliseconds between loading and the screenshot
  --gallery            addresses of the gallery, such as "/?show=icons"
  --build              build first`;
const SHEET = 'screenshots/all.png';
const GAP = 16;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    member: { type: 'boolean' },
    width: { type: 'string', multiple: true, default: [String(PHONE.viewport.width)] },
    height: { type: 'string', default: String(PHONE.viewport.height) },
    'first-visit': { type: 'boolean' },
    wait: { type: 'string', default: '1500' },
    gallery: { type: 'boolean' },
    build: { type: 'boolean' },
  },
});
const email = positionals.find((word) => /^[^/?]+@/.test(word));
const addresses = positionals.filter((word) => word !== email);
const isMember = values.member || email !== undefined;
const widths = values.width.flatMap((list) => list.split(',')).map(Number);
const height = Number(values.height);
if (addresses.length === 0 || ![...widths, height].every((length) => length > 0)) {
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
mkdirSync('screenshots', { recursive: true });

const shots: { file: string; width: number }[] = [];
try {
  for (const address of addresses) {
    for (const width of widths) shots.push({ file: await shoot(address, width), width });
  }
} finally {
  await browser.close();
  await service.close();
}
if (shots.length > 1) await putSideBySide();

async function shoot(address: string, width: number): Promise<string> {
  const context = await browser.newContext({ ...PHONE, viewport: { width, height } });
  if (isMember) await signIn(context, service.port, email);
  if (!values['first-visit']) await keepFromEarlier(context, RETURNING_VISITOR);
  const page = await context.newPage();
  page.on('console', (message) => {
    if (message.type() === 'error') console.error(`${address}: ${message.text()}`);
  });
  page.on('pageerror', (failure) => console.error(`${address}: ${failure}`));
  await page.goto(new URL(address, `http://localhost:${service.port}`).href);
  await page.waitForTimeout(Number(values.wait));

  const name = address.replace(/[^\p{L}\d]+/gu, '-').replace(/^-|-$/g, '') || 'start';
  const file = `screenshots/${name}${isMember ? '-member' : ''}${widths.length > 1 ? `-${width}` : ''}.png`;
  await page.screenshot({ path: file });
  console.log(file);
  await page.close();
  return file;
}

async function putSideBySide(): Promise<void> {
  const pieces = [];
  let left = 0;
  for (const { file, width } of shots) {
    pieces.push({ input: await sharp(file).resize({ width, height }).toBuffer(), left, top: 0 });
    left += width + GAP;
  }
  await sharp({ create: { width: left - GAP, height, channels: 3, background: '#888' } })
    .composite(pieces)
    .toFile(SHEET);
  console.log(`${SHEET} has them side by side`);
}
