import { buildWebApp, WEB_ROOT } from './build';
import { openService } from './openService';

// Before the build, which takes a minute: a taken port should show at once.
const { port } = await openService(WEB_ROOT);
buildWebApp();
console.log(`\n카브린: http://localhost:${port}\n`);
