import type { getSearchedCarList } from '@/search/keyword/useSuggestions';

import { cars, type Car } from '../cars/catalogue';
import { groupBy } from '../groupBy';
import { answerWithBody, createRoute, type Feature } from '../http';
import { carPictureUrl } from '../pictures/urls';

const MOST_SUGGESTED = 30;

const normalizeText = (text: string) => text.toLowerCase().replace(/\s/g, '');
const sumViews = (grades: readonly Car[]) => grades.reduce((sum, { grade }) => sum + grade.views, 0);

/** Every model year, the most viewed first. `spellings` has all names that it can be found by, Korean and English. */
const modelYears = groupBy(cars, ({ modelYear }) => modelYear)
  .sort((one, other) => sumViews(other) - sumViews(one))
  .map(([{ brand, model, modelYear }]) => {
    const year = `${String(modelYear.year).slice(2)}년식`;
    const spellings = [brand.name, brand.nameEn].flatMap((maker) =>
      [model.name, model.nameEn, ...model.keywords].map((name) => normalizeText(maker + name)),
    );
    return { brand, model, modelYear, year, spellings, name: `${brand.name} ${model.name} ${year}` };
  });

/**
 * True if the spelling, followed by the year, contains the typed text. A match within the year alone doesn't count:
 * otherwise "2" would find every car.
 */
function matchesSpelling(text: string, spelling: string, year: string): boolean {
  const start = (spelling + year).indexOf(text);
  return start >= 0 && start < spelling.length;
}

export const autocomplete: Feature = [
  createRoute('autocomplete', 'GET', 'api/autocomplete/search/keyword', (request) => {
    const text = normalizeText(request.query.get('text') ?? '');
    const found = text
      ? modelYears.filter(({ spellings, year }) => spellings.some((one) => matchesSpelling(text, one, year)))
      : [];
    return answerWithBody<typeof getSearchedCarList>(
      found.slice(0, MOST_SUGGESTED).map(({ brand, model, modelYear, name }) => ({
        id_carbrand: brand.id,
        id_carmodel: model.id,
        id_carmodel_year: modelYear.id,
        image_url: carPictureUrl(request, modelYear.id),
        name,
      })),
    );
  }),
];
