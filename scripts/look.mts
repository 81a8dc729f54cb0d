import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { parseArgs } from 'node:util';

import { PHONE } from './browser';
import { buildGallery, buildPhoneScript, buildWebApp, phoneScriptOf, WEB_ROOT } from './build';
import { putSideBySide, takeScreenshots } from './camera';
import { takePhonePictures } from './phoneCamera.mts';

const USAGE = `npm run look -- <address> [<address> …] [options]

  --member [e-mail]    signed in, by default as hong@example.com
  --width 320,390,700  one screenshot for each width; the default is 390
  --height 2400        a taller window, to see more of a long screen
  --first-visit        with the offer to install the app, the message and the ad
  --wait 1500          milliseconds between loading and the screenshot
  --phone ios          as Android or iOS lays it out, without a phone; the system's bars are blue
  --tap 설정           on a phone: taps that text or label first; may be given several times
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
    phone: { type: 'string' },
    tap: { type: 'string', multiple: true, default: [] },
    gallery: { type: 'boolean' },
    build: { type: 'boolean' },
  },
});
const email = positionals.find((word) => /^[^/?]+@/.test(word));
const addresses = positionals.filter((word) => word !== email);
const isMember = values.member || email !== undefined;
const widths = values.width.flatMap((list) => list.split(',')).map(Number);
const height = Number(values.height);
const { phone } = values;
const isPhoneKnown = phone === undefined || phone === 'android' || phone === 'ios';
if (addresses.length === 0 || !isPhoneKnown || ![...widths, height].every((length) => length > 0)) {
  console.error(USAGE);
  process.exit(2);
}

const webRoot = values.gallery ? `${WEB_ROOT}-gallery` : WEB_ROOT;
if (phone) {
  if (values.build || !existsSync(phoneScriptOf(phone))) buildPhoneScript(phone);
} else if (values.build || !existsSync(webRoot)) {
  if (values.gallery) buildGallery(webRoot);
  else buildWebApp({ isQuick: true });
}
const visit = { isMember, email, isFirstVisit: values['first-visit'], wait: Number(values.wait) };
const scenes = addresses.flatMap((address) =>
  widths.map((width) => ({ ...visit, address, viewport: { width, height } })),
);
const shots = phone
  ? await takePhonePictures(phone, scenes, values.tap)
  : await takeScreenshots(webRoot, scenes);

mkdirSync('screenshots', { recursive: true });
for (const [index, { address, viewport }] of scenes.entries()) {
  const name = address.replace(/[^\p{L}\d]+/gu, '-').replace(/^-|-$/g, '') || 'start';
  const marks = [phone, isMember && 'member', widths.length > 1 && viewport.width].filter(Boolean);
  const file = `screenshots/${[name, ...values.tap, ...marks].join('-')}.png`;
  writeFileSync(file, shots[index]!);
  console.log(file);
}
if (shots.length > 1) {
  await (await putSideBySide(shots, height, '#888')).toFile(SHEET);
  console.log(`${SHEET} has them side by side`);
}
