import { PHONE } from './browser';
import { buildPhoneScript, buildWebAppQuickly, QUICK_WEB_ROOT } from './build';
import { putSideBySide, takeScreenshots } from './camera';
import { takePhoneScreenshots } from './phoneCamera.mts';

// Takes the screenshots for the documents: one picture with screens in a browser, and one with screens on phones.

/** The README shows this picture. Its text names the screens, in the same order. */
const BROWSER_FILE = 'docs/screenshots.webp';
const BROWSER_ADDRESSES = [
  '/home',
  '/car/1029',
  '/car-match/1029/1223',
  '/community/topic/all',
  '/kavrinRun',
];

/** docs/phones.md shows this picture. Its text names the screens, in the same order. */
const PHONES_FILE = 'docs/phones.webp';
const PHONE_SCREENS = [
  { system: 'android', address: '/home' },
  { system: 'android', address: '/estimate-calculator/1029' },
  { system: 'ios', address: '/community/13/1132' },
  { system: 'ios', address: '/community/13/1132', taps: ['게시글 메뉴'] },
] as const;

const createScene = (address: string) => ({ address, isMember: true, wait: 6000 });

async function writeSideBySide(file: string, shots: Buffer[]): Promise<void> {
  const sheet = await putSideBySide(shots, PHONE.viewport.height, '#e3e6eb');
  await sheet.webp({ quality: 85 }).toFile(file);
  console.log(file);
}

if (!process.argv.includes('--no-build')) {
  buildWebAppQuickly();
  ['android', 'ios'].forEach(buildPhoneScript);
}
await writeSideBySide(
  BROWSER_FILE,
  await takeScreenshots(QUICK_WEB_ROOT, BROWSER_ADDRESSES.map(createScene)),
);
const phoneShots: Buffer[] = [];
for (const screen of PHONE_SCREENS) {
  const taps = 'taps' in screen ? screen.taps : [];
  phoneShots.push(...(await takePhoneScreenshots(screen.system, [createScene(screen.address)], taps)));
}
await writeSideBySide(PHONES_FILE, phoneShots);
