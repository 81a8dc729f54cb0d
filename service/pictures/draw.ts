import { renderAsync } from '@resvg/resvg-js';
import sharp from 'sharp';

const FONTS = ['Bold', 'Medium'].map(
  (weight) => `node_modules/spoqa-han-sans/Subset/SpoqaHanSansNeo/SpoqaHanSansNeo-${weight}.ttf`,
);

export const FONT_FAMILY = 'Spoqa Han Sans Neo';

export const font = { loadSystemFonts: false, fontFiles: FONTS, defaultFontFamily: FONT_FAMILY };

/**
 * Turns an SVG drawing into a PNG or JPEG file, or into a WebP file that looks the same. JPEG files can't be transparent,
 * so they get a white background.
 */
export async function renderSvg(
  svg: string,
  width: number,
  type: 'png' | 'jpg',
  asWebp = false,
): Promise<Buffer> {
  const picture = await renderAsync(svg, {
    fitTo: { mode: 'width', value: Math.round(width) },
    font,
  });
  // The picture's own method `asPng` would block the whole service while it compresses, so `sharp` does that.
  const pixels = sharp(picture.pixels, {
    raw: { width: picture.width, height: picture.height, channels: 4, premultiplied: true },
  });
  if (type === 'jpg') pixels.flatten({ background: '#fff' });
  if (asWebp)
    return pixels.webp({ quality: 82, alphaQuality: 90, effort: 3, smartSubsample: true }).toBuffer();
  return (type === 'png' ? pixels.png() : pixels.jpeg({ quality: 82 })).toBuffer();
}

/** The width and height of an SVG drawing, in the units of its `viewBox`. */
export function getSvgSize(svg: string): [width: number, height: number] {
  const [, , width, height] = (/viewBox="([^"]+)"/.exec(svg)?.[1] ?? '').split(/[\s,]+/).map(Number);
  if (!width || !height) throw new Error(`A drawing without a size: ${svg.slice(0, 80)}`);
  return [width, height];
}

/** The content of an SVG drawing without the `<svg>` element around it, for use in another drawing. */
export const getSvgContent = (svg: string) => svg.replace(/^.*?<svg[^>]*>/s, '').replace(/<\/svg>\s*$/, '');
