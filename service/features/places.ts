/*
 * Answers two questions about places: where a brand has centres, and which cities and districts
 * exist for electric car subsidies. The centre route serves three steps of one selection, from
 * cities to districts to single centres, and the query decides which step is answered. The subsidy
 * route lists all cities, with an empty `divisionList` for the undivided ones. Both work on fixed
 * data and keep no state.
 */
import type {
  fetchCenterData,
  fetchCityData,
  fetchDistrictData,
  fetchElectricLocationList,
} from '@/cars/locationApi';

import { centers } from '../cars/centers';
import regionData from '../data/regions.json';
import { groupBy } from '../groupBy';
import { answerWithBody, answerWithData, createRoute, type Feature } from '../http';

const { cities, districts } = regionData;

/** Cities that pay the same subsidy for electric cars in all of their districts. */
const UNDIVIDED_CITIES = ['서울', '부산', '대구', '인천', '광주', '대전', '울산', '세종', '제주'];

/**
 * Sorts a copy, since `sort` works in place and would reorder the imported `centers` for other
 * users of it. The filter in the route keeps this order.
 */
const centersByPlace = [...centers].sort(
  (one, other) => one.city.id - other.city.id || one.district.id - other.district.id,
);

export const places: Feature = [
  // Lists the regions that have centres. With `area_1` it lists the districts of that region instead, and with `area_2`
  // the centres of that district.
  createRoute('main', 'GET', 'v7/brand/center/list/:brandId', ({ params, query }) => {
    // A missing `center_type` becomes 0, which the filter below takes as "all types".
    const type = Number(query.get('center_type'));
    const cityName = query.get('area_1');
    const districtName = query.get('area_2');
    const found = centersByPlace.filter(
      (center) =>
        center.brandId === Number(params.brandId) &&
        (!type || center.type === type) &&
        (!cityName || center.city.name === cityName) &&
        (!districtName || center.district.name === districtName),
    );
    // The district must be tested before the city: a request with both `area_1` and `area_2` wants
    // centres, and with the tests swapped it would get districts.
    if (districtName)
      return answerWithData<typeof fetchCenterData>({
        infos: found.map(({ id, name, rating }) => ({ id, name, avg_score: rating })),
      });
    // Three centres in the chosen city, two of them in the same district, give two rows with the
    // counts 2 and 1.
    if (cityName)
      return answerWithData<typeof fetchDistrictData>({
        infos: groupBy(found, ({ district }) => district).map((group) => ({
          area_2: group[0].district.name,
          count: group.length,
        })),
      });
    return answerWithData<typeof fetchCityData>({
      infos: groupBy(found, ({ city }) => city).map((group) => ({
        area: group[0].city.name,
        count: group.length,
      })),
    });
  }),

  createRoute('main', 'GET', 'v7/car/search/electric/grants-area', () =>
    answerWithBody<typeof fetchElectricLocationList>(
      cities.map(({ id, name, fullName }) => ({
        city: name,
        city_full: fullName,
        divisionList: UNDIVIDED_CITIES.includes(name)
          ? []
          : districts.filter(({ cityId }) => cityId === id).map((district) => district.name),
      })),
    ),
  ),
];
