/*
 * Gets a roulette picture's source from `getPictureSource` by file name.
 */
import { getPictureSource } from '../pictureSource';

export const getRoulettePictureSource = (file: string) => getPictureSource(`image/kavrinRun/${file}`);
