import { readdirSync } from 'node:fs';

import sharp from 'sharp';

import type { Phone } from '../driver/phone';
import type { View } from '../fakes/views';

export type Picture = { width: number; height: number; data: string };

/** Sharper than that, a picture only makes the file larger. */
const MOST = 1200;
const FOLDERS = ['src', 'node_modules/@react-navigation/elements/lib/module/assets'];

/** Android and iOS each name a bundled picture in their own way, both after its path. */
const nameOf = (path: string) =>
  path
    .replace(/^.*?(drawable-\w+|assets)\//, '')
    .replace(/(@\dx)?\.\w+$/, '')
    .toLowerCase()
    .replace(/\//g, '_')
    .replace(/[^a-z0-9_]/g, '');

const bundled = new Map<string, string>();
for (const folder of FOLDERS) {
  for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' }).sort())
    if (/\.(png|jpe?g|webp|gif)$/.test(file))
      bundled.set(nameOf(`assets/${folder}/${file}`), `${folder}/${file}`);
}

export const isImage = ({ type }: View) => /Image/.test(type);

export function addressOf({ props }: View): string | undefined {
  const source = [props.source ?? props.src].flat()[0] as { uri?: string } | null | undefined;
  return source?.uri;
}

async function read(address: string, phone: Phone): Promise<Buffer | string | undefined> {
  if (address.startsWith('data:')) return Buffer.from(address.split(',')[1]!, 'base64');
  if (!address.startsWith('http')) return phone.device.files.get(address) ?? bundled.get(nameOf(address));
  const { host, pathname, search } = new URL(address);
  const headers = { 'x-stand-in-host': host };
  const reply = await fetch(`http://localhost:${phone.service.port}${pathname}${search}`, { headers });
  return reply.ok ? Buffer.from(await reply.arrayBuffer()) : undefined;
}

const loaded = new Map<string, Promise<Picture | undefined>>();

/** The picture at an address that the app names: one of its own, of the service, or a chosen photo. */
export function loadPicture(address: string, phone: Phone): Promise<Picture | undefined> {
  const load = async () => {
    const file = await read(address, phone);
    if (!file) return undefined;
    const { width, height } = await sharp(file).metadata();
    const png = await sharp(file).resize({ width: MOST, withoutEnlargement: true }).png().toBuffer();
    return { width, height, data: `data:image/png;base64,${png.toString('base64')}` };
  };
  if (!loaded.has(address)) loaded.set(address, load());
  return loaded.get(address)!;
}
