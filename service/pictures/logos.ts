import { readFileSync } from 'node:fs';

import { Resvg } from '@resvg/resvg-js';

import { font } from './draw';
import { drawText } from './lettering';
import brandData from '../data/brands.json';
import financeData from '../data/finance.json';

type LogoOwner = { slug: string; name: string; logo?: string | null };

const logoOwners: LogoOwner[] = [...brandData.brands, ...brandData.specialBrands];

/** The finance companies and their cards. A card's logo has its full name. A company's logo has only an abbreviation. */
const lenders = [
  ...financeData.cards,
  ...financeData.companies.map(({ slug }) => ({ slug, name: slug.split('-')[0]!.toUpperCase() })),
];
const LOGO_COLORS = ['#1d5fd6', '#12358f', '#008a7c', '#d99400', '#0b7fc2', '#c8242b', '#5a43b5'];

/** The width for the longest name. All card logos have this width, so that they have the same size in a list. */
const CARD_LOGO_WIDTH = 220;

function drawLenderLogo(index: number): string {
  const color = LOGO_COLORS[index % LOGO_COLORS.length];
  const text = lenders[index]!.name;
  const isCard = index < financeData.cards.length;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${CARD_LOGO_WIDTH} 48">
<rect width="48" height="48" rx="${index % 2 ? 24 : 13}" fill="${color}"/>
<path d="M13 31 22 21l6 6 8-11" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>
${drawText({ text, x: 58, middle: 24, fontSize: 32, width: 340, anchor: 'start' })}</svg>`;
  return isCard ? svg : trimMargins(svg);
}

/** Cuts off the margins of a logo, which would make it look too small in the app. */
function trimMargins(svg: string): string {
  const box = new Resvg(svg, { font }).innerBBox();
  if (!box) return svg;
  return svg.replace(/viewBox="[^"]+"/, `viewBox="${box.x} ${box.y} ${box.width} ${box.height}"`);
}

/** The logo of a brand, company or card. A brand without a logo gets the first letter of its name. Null if unknown. */
export function drawLogo(slug: string): string | null {
  const lenderIndex = lenders.findIndex((lender) => lender.slug === slug);
  if (lenderIndex >= 0) return drawLenderLogo(lenderIndex);
  const owner = logoOwners.find((one) => one.slug === slug);
  if (!owner) return null;
  const { name, logo } = owner;
  if (logo)
    return trimMargins(readFileSync(`node_modules/@cardog-icons/core/optimized/${logo} Icon.svg`, 'utf8'));
  return drawMonogram(name, logoOwners.indexOf(owner));
}

/** Draws the first letter of a Korean name, or two of a Latin one, as a logo. The app shows the full name beside it. */
function drawMonogram(name: string, index: number): string {
  const text = /^[A-Z]/.test(name) ? name.slice(0, 2) : name.slice(0, 1);
  const letters = drawText({ text, x: 40, middle: 40, fontSize: 42, width: 80, anchor: 'middle' });
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80">
<rect width="80" height="80" rx="22" fill="${LOGO_COLORS[index % LOGO_COLORS.length]}"/>
${letters.replace('#181818', '#fff')}</svg>`;
}
