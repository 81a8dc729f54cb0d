import { openService } from './openService';
import { warmHomePictures } from '../service/pictures/warmUp';

const { port } = await openService();
console.log(`The stand-in service answers on port ${port}.`);
await warmHomePictures(port);
