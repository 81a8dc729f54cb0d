import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { parseArgs } from 'node:util';

import { PHONE } from './browser';
import { buildGallery, buildWebApp, WEB_ROOT } from './build';
import { putSideBySide, takeScreenshots } from './camera';

const USAGE = `npm run look -- <address> [<address> …] [options]

  --member [e-mail]    signed in, by default as hong@example.com
  --width 320,390,700  one screenshot for each width; the default is 390
  --height 2400        a taller window, to see more of a long screen
  --first-visit        with the offer to install the app, the message and the ad
  --wait 1500          milliseconds between loading and the screenshot
  --gallery            addresses of the gallery, such as "/?show=icons"
  --build              build first`;
const SHEET = 'screenshots/all.png';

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
const visit = { isMember, email, isFirstVisit: values['first-visit'], wait: Number(values.wait) };
const scenes = addresses.flatMap((address) =>
  widths.map((width) => ({ ...visit, address, viewport: { width, height } })),
);
const shots = await takeScreenshots(webRoot, scenes);

mkdirSync('screenshots', { recursive: true });
for (const [index, { address, viewport }] of scenes.entries()) {
  const name = address.replace(/[^\p{L}\d]+/gu, '-').replace(/^-|-$/g, '') || 'start';
  const file = `screenshots/${name}${isMember ? '-member' : ''}${widths.length > 1 ? `-${viewport.width}` : ''}.png`;
  writeFileSync(file, shots[index]!);
  console.log(file);
}
if (shots.length > 1) {
  await (await putSideBySide(shots, height, '#888')).toFile(SHEET);
  console.log(`${SHEET} has them side by side`);
}
