import { readFileSync } from 'node:fs';

import { Resvg } from '@resvg/resvg-js';

import { drawLines } from './lettering';
import brandData from '../data/brands.json';
import financeData from '../data/finance.json';

type Named = { slug: string; name: string; logo?: string | null };

const named: Named[] = [
  ...brandData.brands,
  ...brandData.specialBrands,
  ...financeData.cards,
  ...financeData.companies,
];

/** Cuts off the wide margins of a logo, which would make it look tiny. */
function trim(svg: string): string {
  const box = new Resvg(svg).innerBBox();
  if (!box) return svg;
  return svg.replace(/viewBox="[^"]+"/, `viewBox="${box.x} ${box.y} ${box.width} ${box.height}"`);
}

/** The logo of a brand or company, or its name where there is no logo. */
export function drawLogo(slug: string): string | null {
  const owner = named.find((one) => one.slug === slug);
  if (!owner) return null;
  const { name, logo } = owner;
  if (logo) return trim(readFileSync(`node_modules/@cardog-icons/core/optimized/${logo} Icon.svg`, 'utf8'));
  const width = Math.min(260, name.length * 34 + 8);
  const fontSize = name.length > 8 ? 26 : 34;
  const lines = drawLines({ text: name, x: width / 2, middle: 40, fontSize, width, anchor: 'middle' });
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} 80">${lines}</svg>`;
}
