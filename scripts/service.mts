import { openService } from './openService';

const { port } = await openService();
console.log(`The stand-in service answers on port ${port}.`);
