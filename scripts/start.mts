import { buildWebApp, WEB_ROOT } from './build';
import { startServiceOrExit } from './openService';
import { warmHomePictures } from '../service/pictures/warmUp';

// Start the service before the build, which takes a minute. If another program uses the port, the message comes at once.
const { port } = await startServiceOrExit(WEB_ROOT);
buildWebApp();
await warmHomePictures(port);
console.log(`\n카브린: http://localhost:${port}\n`);
