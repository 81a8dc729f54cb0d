/*
 * Passes a roulette picture's path to `hostPicture`, given its file name.
 */
import { hostPicture } from '../hostPicture';

export const roulettePicture = (file: string) => hostPicture(`image/kavrinRun/${file}`);
