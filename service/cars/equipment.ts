import type { Car } from './catalogue';
import colorData from '../data/colors.json';
import optionData from '../data/options.json';

export type Extra = (typeof optionData.extras)[number];

/** What can be added for money: the model's extras, less those that the grade has already. */
export const getAvailableExtras = ({ model, grade }: Car): Extra[] =>
  optionData.extras.filter(
    ({ modelIds, features }) =>
      modelIds.includes(model.id) &&
      !(features.length && features.every((id) => grade.features?.includes(id))),
  );

/** The car's extras among the given ids, which may be texts. */
export const getChosenExtras = (car: Car, ids: readonly unknown[] = []) =>
  getAvailableExtras(car).filter(({ id }) => ids.map(Number).includes(id));

export const sumExtraPrices = (extras: readonly Extra[]) => extras.reduce((sum, { price }) => sum + price, 0);

export const getCarColors = ({ model }: Car, wanted: 'exterior' | 'interior') =>
  colorData.colors.filter(({ kind, modelIds }) => kind === wanted && modelIds.includes(model.id));

/** The same with red, green and blue as numbers. */
export const getRgbColors = (car: Car, kind: 'exterior' | 'interior') =>
  getCarColors(car, kind).map(({ name, hex }) => {
    const [R = 0, G = 0, B = 0] = Buffer.from(hex.slice(1), 'hex');
    return { name, R, G, B };
  });
