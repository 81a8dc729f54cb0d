import { PHONE } from './browser';
import { buildPhoneScript, buildWebApp, WEB_ROOT } from './build';
import { putSideBySide, takeScreenshots } from './camera';
import { takePhonePictures } from './phoneCamera.mts';

/** The README shows this picture, and names the screens in this order. */
const FILE = 'docs/screenshots.webp';
const ADDRESSES = ['/home', '/car/1029', '/car-match/1029/1223', '/community/topic/all', '/kavrinRun'];

/** The same for docs/phones.md. */
const PHONES_FILE = 'docs/phones.webp';
const ON_PHONES = [
  { system: 'android', address: '/home' },
  { system: 'android', address: '/estimate-calculator/1029' },
  { system: 'ios', address: '/community/13/1132' },
  { system: 'ios', address: '/community/13/1132', taps: ['게시글 메뉴'] },
] as const;

const sceneOf = (address: string) => ({ address, isMember: true, wait: 6000 });

async function write(file: string, shots: Buffer[]): Promise<void> {
  const sheet = await putSideBySide(shots, PHONE.viewport.height, '#e3e6eb');
  await sheet.webp({ quality: 85 }).toFile(file);
  console.log(file);
}

if (!process.argv.includes('--no-build')) {
  buildWebApp({ isQuick: true });
  ['android', 'ios'].forEach(buildPhoneScript);
}
await write(FILE, await takeScreenshots(WEB_ROOT, ADDRESSES.map(sceneOf)));
const shots: Buffer[] = [];
for (const { system, address, ...more } of ON_PHONES)
  shots.push(...(await takePhonePictures(system, [sceneOf(address)], 'taps' in more ? more.taps : [])));
await write(PHONES_FILE, shots);
