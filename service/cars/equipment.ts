import type { Car } from './catalogue';
import colorData from '../data/colors.json';
import optionData from '../data/options.json';

export type Extra = (typeof optionData.extras)[number];

/** The extras that a buyer can add for a price. Extras whose features the grade already has are left out. */
export const getAvailableExtras = ({ model, grade }: Car): Extra[] =>
  optionData.extras.filter(({ modelIds, features }) => {
    const hasAllFeatures = features.length > 0 && features.every((id) => grade.features?.includes(id));
    return modelIds.includes(model.id) && !hasAllFeatures;
  });

/** The car's extras with these ids. The ids can be numbers, or texts from the query of a request. */
export const getChosenExtras = (car: Car, ids: readonly unknown[] = []) =>
  getAvailableExtras(car).filter(({ id }) => ids.map(Number).includes(id));

export const sumExtraPrices = (extras: readonly Extra[]) => extras.reduce((sum, { price }) => sum + price, 0);

export const getCarColors = ({ model }: Car, wanted: 'exterior' | 'interior') =>
  colorData.colors.filter(({ kind, modelIds }) => kind === wanted && modelIds.includes(model.id));

/** The colours of a car, each with red, green and blue as numbers from 0 to 255. */
export const getRgbColors = (car: Car, kind: 'exterior' | 'interior') =>
  getCarColors(car, kind).map(({ name, hex }) => {
    const [R = 0, G = 0, B = 0] = Buffer.from(hex.slice(1), 'hex');
    return { name, R, G, B };
  });
