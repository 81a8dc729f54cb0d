import { getHostOrigin } from '../addresses';
import brandData from '../data/brands.json';
import colorData from '../data/colors.json';
import modelData from '../data/models.json';
import type { ServiceRequest } from '../http';
import { BODY_OF_STYLE, INTERIORS, SCENES } from './cars';

type WithUrl = Pick<ServiceRequest, 'url'>;
type CarRef = { brand: string; model: string; year: number };

/** A picture as the data describes it: a symbol, or a scene with a car in it or without. */
export type Picture = { art: string } | { scene: string; carRef?: CarRef; paint?: string };

/** Address of a file of the image host, by its path there. */
export const imageUrl = (request: WithUrl, path: string) => `${getHostOrigin(request, 'image')}/${path}`;

/** The same picture, at most `width` pixels wide: for lists, which show it small. */
export const thumbnailUrl = (url: string, width: number) => `${url}?width=${width}`;

/** Square symbol of an event, a product or a notice. The records of products hold only its path. */
export const artPicturePath = (word: string) => `art/${word}.png`;
export const artPictureUrl = (request: WithUrl, word: string) => imageUrl(request, artPicturePath(word));

/** Banner of an ad, in the size of its placement. */
export const adPictureUrl = (request: WithUrl, adId: number) => imageUrl(request, `banners/ad-${adId}.png`);

/** Banner of an in-app message. */
export const messagePictureUrl = (request: WithUrl, messageId: number) =>
  imageUrl(request, `banners/message-${messageId}.png`);

/** Logo of a car brand, a maker of special vehicles, a finance company or a card, by the `slug` of its record. */
export const logoUrl = (request: WithUrl, { slug }: { slug: string }) =>
  imageUrl(request, `logos/${slug}.png`);

const toHexDigits = (color: string) => color.slice(1).toLowerCase();

function findDesignAndModel(modelYearId: number) {
  const { designId } = modelData.modelYears.find(({ id }) => id === modelYearId)!;
  const design = modelData.designs.find(({ id }) => id === designId)!;
  return { design, model: modelData.models.find(({ id }) => id === design.modelId)! };
}

/** Path of the car's pictures: its body style and its paint. */
function carPath(modelYearId: number, paint?: string): string {
  const { design, model } = findDesignAndModel(modelYearId);
  const color = paint ?? colorData.colors.find(({ id }) => id === model.pictureColorId)!.hex;
  // The catalogue calls both a 트럭, but a pick-up looks nothing like the short lorries.
  const style = design.bodyStyle === '트럭' && design.length > 5200 ? '픽업' : design.bodyStyle;
  return `cars/${BODY_OF_STYLE[style]}/${toHexDigits(color)}`;
}

/** The car alone, in the paint of its model. The same name with "_crop.png" is cut out tightly. */
export const carPictureUrl = (request: WithUrl, modelYearId: number, view: 'side' | 'front' = 'side') =>
  imageUrl(request, `${carPath(modelYearId)}/${view}.png`);

/** The car from the side, as much longer than high as it really is. It too has a "_crop.png". */
export function carSideToScaleUrl(request: WithUrl, modelYearId: number): string {
  const { length, height } = findDesignAndModel(modelYearId).design;
  return imageUrl(request, `${carPath(modelYearId)}/side-${length}x${height}.png`);
}

/** Photos of the car in every scene, the plainest first. */
export const carPhotoUrls = (request: WithUrl, modelYearId: number) =>
  Object.keys(SCENES).map((scene) => imageUrl(request, `${carPath(modelYearId)}/${scene}.jpg`));

/** A photo of a model's newest car. `scene` is the photo's place in the list. */
export function modelPhotoUrl(request: WithUrl, modelId: number, scene: number): string {
  const designs = modelData.designs.filter((design) => design.modelId === modelId).map(({ id }) => id);
  const years = modelData.modelYears.filter(({ designId }) => designs.includes(designId));
  const newest = years.reduce((best, next) => (next.year > best.year ? next : best));
  return carPhotoUrls(request, newest.id)[scene]!;
}

/** Photos of the inside, in the first colour that the model offers; none while it offers none. */
export function carInteriorUrls(request: WithUrl, modelYearId: number): string[] {
  const { model } = findDesignAndModel(modelYearId);
  const color = colorData.colors.find(
    ({ kind, modelIds }) => kind === 'interior' && modelIds.includes(model.id),
  );
  if (!color) return [];
  return INTERIORS.map((view) => imageUrl(request, `interiors/${toHexDigits(color.hex)}/${view}.jpg`));
}

function findModelYearId({ brand, model, year }: CarRef): number {
  const brandId = brandData.brands.find(({ name }) => name === brand)?.id;
  const modelId = modelData.models.find((one) => one.brandId === brandId && one.name === model)?.id;
  const designs = modelData.designs.filter((design) => design.modelId === modelId).map(({ id }) => id);
  const found = modelData.modelYears.find((one) => one.year === year && designs.includes(one.designId));
  if (!found) throw new Error(`No such car: ${brand} ${model} ${year}`);
  return found.id;
}

/** Address of any picture of the data: of a post, a comment, a cafe, an event, a product. */
export function pictureUrl(request: WithUrl, picture: Picture): string {
  if ('art' in picture) return artPictureUrl(request, picture.art);
  const { scene, carRef, paint } = picture;
  return imageUrl(request, `${carRef ? carPath(findModelYearId(carRef), paint) : 'scenes'}/${scene}.jpg`);
}
