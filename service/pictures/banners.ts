import { readFileSync } from 'node:fs';

import { getSvgContent } from './draw';
import { drawText } from './lettering';
import messageData from '../data/messages.json';

type Box = { x: number; y: number; size: number };

/** Matches the square behind a symbol, and captures its colour. */
const SYMBOL_BACKGROUND = /<rect x="0" y="0" width="300" height="300" fill="([^"]+)"\/>/;

/** Draws a banner with a symbol and a text. The background colour of the symbol fills the whole banner. */
function drawBanner(
  symbolName: string,
  width: number,
  height: number,
  { x, y, size }: Box,
  text = '',
): string {
  const symbol = getSvgContent(readFileSync(`art/host/art/${symbolName}.svg`, 'utf8'));
  const backgroundColor = SYMBOL_BACKGROUND.exec(symbol)?.[1] ?? '#fff';
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">
    <rect width="${width}" height="${height}" fill="${backgroundColor}"/>
    <svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 300 300">${symbol.replace(SYMBOL_BACKGROUND, '')}</svg>
    ${text}
  </svg>`;
}

/** An ad in the size of its placement. Wide ads have the text beside the symbol, tall ads have it above the symbol. */
export function drawAd(id: number): string | null {
  const ad = messageData.ads.find((one) => one.id === id);
  const placement = messageData.adPlacements.find(({ key }) => key === ad?.placement);
  if (!ad || !placement) return null;
  const { width, height } = placement;
  const text = ad.title.split('_')[0]!;
  if (height > width) {
    const box = { x: 14, y: height - width + 4, size: width - 28 };
    const lines = { text, x: width / 2, middle: 100, fontSize: 30, width: width - 48, anchor: 'middle' };
    return drawBanner(ad.picture.art, width, height, box, drawText(lines));
  }
  const size = Math.min(height * 1.1, 180);
  const box = { x: width - size - 12, y: (height - size) / 2, size };
  const fontSize = height > 120 ? 24 : 17;
  const lines = { text, x: 20, middle: height / 2, fontSize, width: width - size - 20, anchor: 'start' };
  return drawBanner(ad.picture.art, width, height, box, drawText(lines));
}

/** The picture of an in-app message. It has no text, because the app shows the text below the picture. */
export function drawMessage(id: number): string | null {
  const message = messageData.inAppMessages.find((one) => one.id === id);
  return message ? drawBanner(message.picture.art, 414, 180, { x: 120, y: 3, size: 174 }) : null;
}
