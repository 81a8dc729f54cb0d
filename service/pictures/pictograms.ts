import { readFileSync } from 'node:fs';

import { getSvgContent } from './draw';

type Pictogram = { icon: string; color: string };

const RED = '#ef3333';

/** The pictograms that the app requests, by name. They are drawn with icons from the package lucide-static. */
const PICTOGRAMS: Record<string, Pictogram | undefined> = {
  'regular-arrow_right': { icon: 'chevron-right', color: '#aeaeae' },
  'regular-close_header': { icon: 'x', color: '#181818' },
  'regular-point': { icon: 'circle-parking', color: '#e59f00' },
  'large-info_file': { icon: 'file-image', color: RED },
  'large-sale_push': { icon: 'badge-percent', color: RED },
  'large-buying_push': { icon: 'hand-coins', color: RED },
  'large-event_push': { icon: 'party-popper', color: RED },
};

/** Draws a pictogram; null if the name is unknown. Large pictograms have a coloured disc behind them. */
export function drawPictogram(name: string): string | null {
  const pictogram = PICTOGRAMS[name];
  if (!pictogram) return null;
  const { icon, color } = pictogram;
  const lines = getSvgContent(readFileSync(`node_modules/lucide-static/icons/${icon}.svg`, 'utf8'));
  const isLarge = name.startsWith('large');
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${isLarge ? '-9 -9 42 42' : '0 0 24 24'}">
    ${isLarge ? '<circle cx="12" cy="12" r="21" fill="#fef0ef"/>' : ''}
    <g fill="none" stroke="${color}" stroke-width="1.75" stroke-linecap="round" stroke-linejoin="round">${lines}</g>
  </svg>`;
}
