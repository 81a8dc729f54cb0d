import { existsSync, mkdirSync, statSync, writeFileSync } from 'node:fs';
import { parseArgs } from 'node:util';

import { PHONE } from './browser';
import {
  buildGallery,
  buildPhoneScript,
  buildWebAppQuickly,
  getPhoneScriptPath,
  QUICK_WEB_ROOT,
  WEB_ROOT,
} from './build';
import { putSideBySide, takeScreenshots } from './camera';
import { takePhoneScreenshots } from './phoneCamera.mts';
import { isScreenAddress } from './screenScripts';

// `npm run look` takes screenshots of screens, in a browser or in the phone simulation of `e2e/phone/`.

const USAGE = `npm run look -- <address> [<address> …] [options]

  --member [e-mail]    signed in, by default as hong@example.com
  --width 320,390,700  one screenshot for each width; the default is 390
  --height 2400        a taller window, to see more of a long screen
  --first-visit        with the offer to install the app, the message and the ad
  --wait 1500          milliseconds between loading and the screenshot
  --phone ios          as Android or iOS lays it out, without a phone; the system's bars are blue
  --tap 설정           with --phone: taps that text or label first; may be given several times. This
                       also opens screens that have no address
  --gallery            addresses of the gallery, such as "/?show=icons"
  --build              build first`;
const SIDE_BY_SIDE_FILE = 'screenshots/all.png';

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
// Without a value of its own, `--member` leaves the e-mail address after it among the positional arguments.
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

const unknownAddresses = values.gallery ? [] : addresses.filter((address) => !isScreenAddress(address));
if (unknownAddresses.length > 0) {
  console.error(`No screen has the address ${unknownAddresses.join(' or ')}. The app would show the home.
src/integrations/links/linkPaths.ts lists all addresses. To see a screen without an address, open it by taps:
  npm run look -- /mypage --member --phone ios --tap 설정`);
  process.exit(2);
}

const GALLERY_ROOT = `${WEB_ROOT}-gallery`;

/** Returns the latest build of the web app. There are two folders, because tests need a complete build. */
const findLatestBuild = () =>
  [QUICK_WEB_ROOT, WEB_ROOT]
    .filter((root) => existsSync(root))
    .sort((one, other) => statSync(other).mtimeMs - statSync(one).mtimeMs)[0];

if (phone) {
  if (values.build || !existsSync(getPhoneScriptPath(phone))) buildPhoneScript(phone);
} else if (values.gallery) {
  if (values.build || !existsSync(GALLERY_ROOT)) buildGallery(GALLERY_ROOT);
} else if (values.build || !findLatestBuild()) {
  buildWebAppQuickly();
}
const commonOptions = { isMember, email, isFirstVisit: values['first-visit'], wait: Number(values.wait) };
const scenes = addresses.flatMap((address) =>
  widths.map((width) => ({ ...commonOptions, address, viewport: { width, height } })),
);
const shots = phone
  ? await takePhoneScreenshots(phone, scenes, values.tap)
  : await takeScreenshots(values.gallery ? GALLERY_ROOT : findLatestBuild()!, scenes);

mkdirSync('screenshots', { recursive: true });
for (const [index, { address, viewport }] of scenes.entries()) {
  const name = address.replace(/[^\p{L}\d]+/gu, '-').replace(/^-|-$/g, '') || 'start';
  const suffixes = [phone, isMember && 'member', widths.length > 1 && viewport.width].filter(Boolean);
  const file = `screenshots/${[name, ...values.tap, ...suffixes].join('-')}.png`;
  writeFileSync(file, shots[index]!);
  console.log(file);
}
if (shots.length > 1) {
  const picture = await putSideBySide(shots, height, '#888');
  await picture.toFile(SIDE_BY_SIDE_FILE);
  console.log(`${SIDE_BY_SIDE_FILE} has them side by side`);
}
