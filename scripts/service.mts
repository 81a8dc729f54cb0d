import { startServiceOrExit } from './openService';
import { warmHomePictures } from '../service/pictures/warmUp';

const { port } = await startServiceOrExit();
console.log(`The stand-in service answers on port ${port}.`);
await warmHomePictures(port);
