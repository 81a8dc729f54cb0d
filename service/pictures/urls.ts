import { getHostOrigin } from '../addresses';
import brandData from '../data/brands.json';
import colorData from '../data/colors.json';
import modelData from '../data/models.json';
import type { ServiceRequest } from '../http';
import { BODY_OF_STYLE, INTERIORS, SCENES } from './cars';

type WithUrl = Pick<ServiceRequest, 'url'>;
type CarRef = { brand: string; model: string; year: number };

/** A picture in the data: a symbol (`art`), or a scene, which can have a car in it. */
export type Picture = { art: string } | { scene: string; carRef?: CarRef; paint?: string };

/** The address of a picture on the image server. */
export const imageUrl = (request: WithUrl, path: string) => `${getHostOrigin(request, 'image')}/${path}`;

/** The address of a smaller version of the picture, at most `width` pixels wide. */
export const thumbnailUrl = (url: string, width: number) => `${url}?width=${width}`;

/** The path of a square symbol, for example for an event. Answers about products contain this path, not a full address. */
export const artPicturePath = (word: string) => `art/${word}.png`;
export const artPictureUrl = (request: WithUrl, word: string) => imageUrl(request, artPicturePath(word));

/** The address of an ad's banner. */
export const adPictureUrl = (request: WithUrl, adId: number) => imageUrl(request, `banners/ad-${adId}.png`);

/** The address of the picture in an in-app message. */
export const messagePictureUrl = (request: WithUrl, messageId: number) =>
  imageUrl(request, `banners/message-${messageId}.png`);

/** The address of a logo. Brands, makers of special vehicles, finance companies and cards have a `slug` for it. */
export const logoUrl = (request: WithUrl, { slug }: { slug: string }) =>
  imageUrl(request, `logos/${slug}.png`);

const toHexDigits = (color: string) => color.slice(1).toLowerCase();

function findDesignAndModel(modelYearId: number) {
  const { designId } = modelData.modelYears.find(({ id }) => id === modelYearId)!;
  const design = modelData.designs.find(({ id }) => id === designId)!;
  return { design, model: modelData.models.find(({ id }) => id === design.modelId)! };
}

/** The beginning of the path of all pictures of a car. It contains the body style and the colour of the car. */
function getCarPicturePath(modelYearId: number, paint?: string): string {
  const { design, model } = findDesignAndModel(modelYearId);
  const color = paint ?? colorData.colors.find(({ id }) => id === model.pictureColorId)!.hex;
  // Small lorries and pick-ups have the same body style in the catalogue, 트럭, but different drawings. Pick-ups are longer.
  const style = design.bodyStyle === '트럭' && design.length > 5200 ? '픽업' : design.bodyStyle;
  return `cars/${BODY_OF_STYLE[style]}/${toHexDigits(color)}`;
}

/** The address of a picture of the car alone. With "_crop.png" instead of ".png" the picture has no margins. */
export const carPictureUrl = (request: WithUrl, modelYearId: number, view: 'side' | 'front' = 'side') =>
  imageUrl(request, `${getCarPicturePath(modelYearId)}/${view}.png`);

/** The address of a picture of the car from the side, in its real proportions. */
export function carSideToScaleUrl(request: WithUrl, modelYearId: number): string {
  const { length, height } = findDesignAndModel(modelYearId).design;
  return imageUrl(request, `${getCarPicturePath(modelYearId)}/side-${length}x${height}.png`);
}

/** The addresses of the car's photos, one for each scene. The photo in the studio comes first. */
export const carPhotoUrls = (request: WithUrl, modelYearId: number) =>
  Object.keys(SCENES).map((scene) => imageUrl(request, `${getCarPicturePath(modelYearId)}/${scene}.jpg`));

/** The address of a photo of the model's latest model year. `photoIndex` is the index in the list from `carPhotoUrls`. */
export function modelPhotoUrl(request: WithUrl, modelId: number, photoIndex: number): string {
  const designs = modelData.designs.filter((design) => design.modelId === modelId).map(({ id }) => id);
  const years = modelData.modelYears.filter(({ designId }) => designs.includes(designId));
  const newest = years.reduce((best, next) => (next.year > best.year ? next : best));
  return carPhotoUrls(request, newest.id)[photoIndex]!;
}

/** The addresses of the interior's photos, in the model's first interior colour. Empty if the model has no such colour. */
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

/** The address of any picture that the data describes, for example in a post or an event. */
export function pictureUrl(request: WithUrl, picture: Picture): string {
  if ('art' in picture) return artPictureUrl(request, picture.art);
  const { scene, carRef, paint } = picture;
  return imageUrl(
    request,
    `${carRef ? getCarPicturePath(findModelYearId(carRef), paint) : 'scenes'}/${scene}.jpg`,
  );
}
