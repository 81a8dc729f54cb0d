import { readdirSync } from 'node:fs';

import sharp from 'sharp';

import type { Phone } from '../driver/phone';
import type { View } from '../fakes/views';

export type Picture = { width: number; height: number; data: string };

/** Pixels. Wider pictures are scaled down, since the screenshot doesn't show more details. */
const MAX_WIDTH = 1200;
/** The folders with the pictures that are part of the app. */
const FOLDERS = ['src', 'node_modules/@react-navigation/elements/lib/module/assets'];

/**
 * Converts the path of a picture in the app to a name that is the same on Android and iOS. Both systems derive the address of
 * such a picture from its path, but in different ways.
 */
const normalizePicturePath = (path: string) =>
  path
    .replace(/^.*?(drawable-\w+|assets)\//, '')
    .replace(/(@\dx)?\.\w+$/, '')
    .toLowerCase()
    .replace(/\//g, '_')
    .replace(/[^a-z0-9_]/g, '');

/** The files of the app's own pictures, by the names that `normalizePicturePath` returns. */
const bundledPictures = new Map<string, string>();
for (const folder of FOLDERS) {
  for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' }).sort())
    if (/\.(png|jpe?g|webp|gif)$/.test(file))
      bundledPictures.set(normalizePicturePath(`assets/${folder}/${file}`), `${folder}/${file}`);
}

export const isImage = ({ type }: View) => /Image/.test(type);

/** Returns the address of the picture that an image view shows. */
export function addressOf({ props }: View): string | undefined {
  const source = [props.source ?? props.src].flat()[0] as { uri?: string } | null | undefined;
  return source?.uri;
}

/** Returns the content of a picture, or the path of its file. */
async function readPicture(address: string, phone: Phone): Promise<Buffer | string | undefined> {
  if (address.startsWith('data:')) return Buffer.from(address.split(',')[1]!, 'base64');
  if (!address.startsWith('http'))
    return phone.device.files.get(address) ?? bundledPictures.get(normalizePicturePath(address));
  const { host, pathname, search } = new URL(address);
  const headers = { 'x-stand-in-host': host };
  const reply = await fetch(`http://localhost:${phone.service.port}${pathname}${search}`, { headers });
  return reply.ok ? Buffer.from(await reply.arrayBuffer()) : undefined;
}

const cachedPictures = new Map<string, Promise<Picture | undefined>>();

/** Loads a picture: one of the app itself, one of the stand-in service, or a photo that the user has chosen. */
export function loadPicture(address: string, phone: Phone): Promise<Picture | undefined> {
  const load = async () => {
    const file = await readPicture(address, phone);
    if (!file) return undefined;
    const { width, height } = await sharp(file).metadata();
    const png = await sharp(file).resize({ width: MAX_WIDTH, withoutEnlargement: true }).png().toBuffer();
    return { width, height, data: `data:image/png;base64,${png.toString('base64')}` };
  };
  if (!cachedPictures.has(address)) cachedPictures.set(address, load());
  return cachedPictures.get(address)!;
}
