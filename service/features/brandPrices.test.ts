/*
 * Tests price lists, rankings, subsidies and keyword suggestions through the app's own request
 * functions, with `runService` called first. The expected values come mostly from the catalogue
 * and `calculateSubsidy`, so they follow changes in the car data.
 */
import {
  fetchBrandSearchData,
  fetchBrandSearchEvData,
  fetchPopularBrandList,
} from '@/search/brandPrice/brandSearchApi';
import type { GroupsInterface } from '@/search/brandPrice/types';
import { getSearchedCarList } from '@/search/keyword/useSuggestions';
import '@/shell/store';
import { runService } from '@test/service';

import { brands, cars, findCar } from '../cars/catalogue';
import { calculateSubsidy } from '../cars/money';

runService();

const gradesOf = (list: { groups: GroupsInterface[] }[]) =>
  list.flatMap(({ groups }) => groups.flatMap(({ grades }) => grades));

test("the brands' price lists together contain every grade once, with its price and discount", async () => {
  // Despite its name, `cargradeId` takes the id of a brand here.
  const lists = await Promise.all(brands.map(({ id }) => fetchBrandSearchData({ cargradeId: id })));
  const listed = gradesOf(lists.flat()).map(({ id_cargrade, price, discount }) =>
    [id_cargrade, price, discount].join(),
  );
  // Both sides are sorted, so order doesn't matter, but a missing or repeated grade still fails
  // the test.
  expect(listed.sort()).toEqual(
    cars.map(({ grade }) => [grade.id, grade.price, grade.discountCash].join()).sort(),
  );
}, 30_000);

test("the grades with a rank are the brand's top three", async () => {
  // Grades outside the top three have rank 0.
  const ranked = gradesOf(await fetchBrandSearchData({ cargradeId: 1 })).filter(({ rank }) => rank > 0);
  const top = await fetchPopularBrandList(1);
  expect([1, 2, 3].map((place) => ranked.find(({ rank }) => rank === place)?.id_cargrade)).toEqual(
    top.map((car) => car.id_cargrade),
  );
});

test("an electric car's discount contains the subsidy of the region, which is 서울 by default", async () => {
  const ev6 = findCar(1223)!;
  const discountIn = async (area1: string, area2?: string) =>
    gradesOf(await fetchBrandSearchEvData({ area1, area2 })).find((grade) => grade.id_cargrade === 1223)
      ?.discount;
  // The empty area is still sent, since the route refuses a request without `area1`. The 800,000
  // won are the part of the discount that isn't subsidy.
  expect(await discountIn('')).toBe(800_000 + calculateSubsidy(ev6, '서울'));
  expect(await discountIn('경기도', '수원시')).toBe(800_000 + calculateSubsidy(ev6, '경기', '수원시'));
});

// "년식" finds nothing because it matches only within the year: in "현대아반떼24년식" it starts at index 7,
// past the five characters of the name. A lone space is removed before the search, which leaves no
// text to look for.
test.each([
  ['아방떼', '현대 아반떼 24년식'],
  ['hyundai AVANTE', '현대 아반떼 24년식'],
  ['기아 쏘렌토 23년식', '기아 쏘렌토 23년식'],
  ['년식', undefined],
  [' ', undefined],
])('"%s" first suggests %s', async (keyword, name) => {
  expect((await getSearchedCarList({ keyword }))[0]?.name).toBe(name);
});
