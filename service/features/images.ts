import { readdirSync, readFileSync } from 'node:fs';

import { createRoute, type Answer, type Feature, type ServiceRequest } from '../http';
import { drawAd, drawMessage } from '../pictures/banners';
import {
  BODY_OF_STYLE,
  drawCar,
  drawInterior,
  drawScene,
  drawSideToScale,
  INTERIORS,
  SCENES,
} from '../pictures/cars';
import { getSvgSize, renderSvg } from '../pictures/draw';
import { drawLogo } from '../pictures/logos';
import { drawPictogram } from '../pictures/pictograms';
import { WEATHER_NAMES } from '../pictures/weather';

type Drawing = { svg: string | null; width?: number };
type GeneratedPicture = [path: RegExp, draw: (...parts: string[]) => Drawing];

/** The paths of all finished drawings in `art/host`. They are served under the same paths. */
const finishedDrawings = new Set(
  readdirSync('art/host', { recursive: true, encoding: 'utf8' }).map((name) => name.replaceAll('\\', '/')),
);
const bodyPattern = Object.values(BODY_OF_STYLE).join('|');
const scenePattern = `(?:${Object.keys(SCENES).join('|')})(?:-(?:${WEATHER_NAMES.join('|')}))?`;

/** Pictures that are drawn on request: a pattern for the path without its file type, and the function that draws. */
const GENERATED_PICTURES: GeneratedPicture[] = [
  [/^icons\/pictogram-([\w-]+)$/, (name) => ({ svg: drawPictogram(name!), width: 180 })],
  [/^(?:logos|v7_brand_logo\/brand_26)\/([\w-]+)$/, (slug) => ({ svg: drawLogo(slug!), width: 360 })],
  [/^dummyCar$/, () => ({ svg: drawCar('sedan', 'c7c7c7', 'side', false), width: 640 })],
  [/^banners\/ad-(\d+)$/, (id) => ({ svg: drawAd(Number(id)) })],
  [/^banners\/message-(\d+)$/, (id) => ({ svg: drawMessage(Number(id)) })],
  [new RegExp(`^scenes/(${scenePattern})$`), (scene) => ({ svg: drawScene(scene!), width: 1200 })],
  [
    new RegExp(`^interiors/([0-9a-f]{6})/(${INTERIORS.join('|')})$`),
    (color, view) => ({ svg: drawInterior(view!, color!), width: 1200 }),
  ],
  [
    new RegExp(`^cars/(${bodyPattern})/([0-9a-f]{6})/(${scenePattern})$`),
    (body, paint, scene) => ({ svg: drawScene(scene!, body!, paint!), width: 1200 }),
  ],
  [
    new RegExp(`^cars/(${bodyPattern})/([0-9a-f]{6})/(side|front)(_crop)?$`),
    (body, paint, view, crop) => ({
      svg: drawCar(body!, paint!, view as 'side' | 'front', !!crop),
      width: crop ? 800 : 640,
    }),
  ],
  [
    new RegExp(`^cars/(${bodyPattern})/([0-9a-f]{6})/side-([1-9]\\d{3})x([1-9]\\d{3})(?:_crop)?$`),
    (body, paint, length, height) => ({
      svg: drawSideToScale(body!, paint!, Number(length), Number(height)),
      width: 1000,
    }),
  ],
];

/** The drawing for a path without its file type; null if there is no such picture. */
function createDrawing(name: string): Drawing | null {
  if (finishedDrawings.has(`${name}.svg`)) return { svg: readFileSync(`art/host/${name}.svg`, 'utf8') };
  for (const [pattern, draw] of GENERATED_PICTURES) {
    const parts = pattern.exec(name);
    if (parts) return draw(...parts.slice(1));
  }
  return null;
}

/** The cached pictures. Each is rendered when it is requested for the first time. */
const renderedPictures = new Map<string, Promise<Buffer>>();

/** Three pixels for each unit of the drawing, for sharp pictures on phones. No phone needs more than 1,200 pixels. */
const getFullWidth = (svg: string) => Math.min(getSvgSize(svg)[0] * 3, 1200);

/** Sends a picture: as WebP if the client accepts that, and at most as wide as the `width` in the query. */
async function sendPicture({ params, query, headers }: ServiceRequest): Promise<Answer> {
  const path = params.rest ?? '';
  const asWebp = headers.accept?.includes('image/webp') ?? false;
  const requestedWidth = Number(query.get('width'));
  const maxWidth = requestedWidth >= 16 ? requestedWidth : Infinity;
  const key = `${path} ${asWebp} ${maxWidth}`;

  const [, name, type] = /^(.+)\.(png|jpg)$/.exec(path) ?? [];
  const drawing = name && !renderedPictures.has(key) ? createDrawing(name) : null;
  if (drawing?.svg) {
    const width = Math.min(drawing.width ?? getFullWidth(drawing.svg), maxWidth);
    renderedPictures.set(key, renderSvg(drawing.svg, width, type as 'png' | 'jpg', asWebp));
  }
  const picture = await renderedPictures.get(key);
  if (!picture) return { status: 404, body: `No picture at ${path}` };
  const namedFormat = type === 'jpg' ? 'jpeg' : 'png';
  return {
    headers: {
      'content-type': `image/${asWebp ? 'webp' : namedFormat}`,
      'cache-control': 'public, max-age=3600',
      vary: 'accept, origin',
    },
    body: picture,
  };
}

export const images: Feature = [createRoute('images', 'GET', '*', sendPicture)];
