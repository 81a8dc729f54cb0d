import { PHONE } from './browser';
import { buildWebApp, WEB_ROOT } from './build';
import { putSideBySide, takeScreenshots } from './camera';

/** The README shows this picture, and names the screens in this order. */
const FILE = 'docs/screenshots.webp';
const ADDRESSES = ['/home', '/car/1029', '/car-match/1029/1223', '/community/topic/all', '/kavrinRun'];

if (!process.argv.includes('--no-build')) buildWebApp({ isQuick: true });
const scenes = ADDRESSES.map((address) => ({ address, isMember: true, wait: 6000 }));
const sheet = await putSideBySide(await takeScreenshots(WEB_ROOT, scenes), PHONE.viewport.height, '#e3e6eb');
await sheet.webp({ quality: 85 }).toFile(FILE);
console.log(FILE);
