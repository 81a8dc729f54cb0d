import { buildWebApp, WEB_ROOT } from './build';
import { openService } from './openService';
import { warmHomePictures } from '../service/pictures/warmUp';

// Before the build, which takes a minute: a taken port should show at once.
const { port } = await openService(WEB_ROOT);
buildWebApp();
await warmHomePictures(port);
console.log(`\n카브린: http://localhost:${port}\n`);
