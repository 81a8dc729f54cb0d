/*
 * Checks the filters, the sort orders and the option lists against a few small models. Results are
 * turned into short texts, so one table row shows which models remain, in which order and with how
 * many grades: "가1" is the model 가 with one grade left.
 */
import {
  countGrades,
  filterAndSortModels,
  getFilterOptions,
  NOTHING_SELECTED,
  toggleOption,
  type SelectedOptions,
  type SortName,
} from './modelFilters';
import type { VehicleItemInterface } from './types';

/** In `groups`, each key is a fuel, and its value has the sale state of each grade with this fuel. */
const modelOf = (
  model: string,
  year: number,
  [min_price, max_price]: number[],
  style: string,
  groups: Record<string, string[]>,
) =>
  ({
    model,
    year,
    min_price,
    max_price,
    fuel_list: Object.keys(groups),
    state_list: [...new Set(Object.values(groups).flat())],
    body_style_list: [style],
    groups: Object.entries(groups).map(([fuel_type, states]) => ({
      fuel_type,
      grades: states.map((state_name) => ({ state_name, body_style: style })),
    })),
  }) as VehicleItemInterface;

/**
 * The array is frozen, so sorting it in place would throw an error.
 */
const LIST = Object.freeze([
  modelOf('가', 2023, [10, 90], '세단', { 휘발유: ['판매중', '단종'], 경유: ['단종'] }),
  modelOf('나', 2024, [30, 40], 'SUV', { 경유: ['판매중', '판매중'] }),
  modelOf('다', 2024, [20, 50], '세단', { 전기: ['대기필요'] }),
]);

// 나 and 다 have the same year, so they keep their order from the list. With 휘발유 and 전기, 가 loses its
// 경유 group and goes from 3 grades to 2. The last row is empty because the only SUV has no 전기.
test.each<[Partial<SelectedOptions>, SortName, string]>([
  [{}, '최신 연식순', '나2 다1 가3'],
  [{}, '등급 많은순', '가3 나2 다1'],
  [{}, '낮은 가격순', '가3 다1 나2'],
  [{}, '높은 가격순', '가3 다1 나2'],
  [{ models: ['가 23년식', '다 24년식'] }, '최신 연식순', '다1 가3'],
  [{ models: ['가 23년식', '다 24년식'], saleStatus: ['판매중'] }, '최신 연식순', '가1'],
  [{ saleStatus: ['판매중'] }, '등급 많은순', '나2 가1'],
  [{ fuelTypes: ['휘발유', '전기'] }, '최신 연식순', '다1 가2'],
  [{ bodyStyles: ['SUV'], fuelTypes: ['전기'] }, '최신 연식순', ''],
])(
  'the filters %j, sorted by %s, return these models with their numbers of grades: "%s"',
  (selection, sort, shown) => {
    const models = filterAndSortModels(LIST, { ...NOTHING_SELECTED, ...selection }, sort);
    expect(models.map((model) => `${model.model}${countGrades(model)}`).join(' ')).toBe(shown);
  },
);

test.each<[SortName, string]>([
  ['낮은 가격순', '가 나 다 라'],
  ['높은 가격순', '다 나 가 라'],
])('a model without a price comes last if sorted by %s', (sort, names) => {
  // 라 stands first in the list, so only the sorting can move it to the end. The others get the
  // prices 10, 11 and 12.
  const list = [
    modelOf('라', 2024, [0, 0], 'SUV', {}),
    ...LIST.map((model, index) => ({ ...model, min_price: 10 + index, max_price: 10 + index })),
  ];
  expect(
    filterAndSortModels(list, NOTHING_SELECTED, sort)
      .map(({ model }) => model)
      .join(' '),
  ).toBe(names);
});

// The options keep the order of the list, not that of the taps, and 경유 appears once although two
// models have it. A second tap on 전기 empties the selection, which selects 전체 again.
test.each([
  [[], '[전체] 휘발유 경유 전기'],
  [['전체'], '[전체] 휘발유 경유 전기'],
  [['전기', '경유'], '전체 휘발유 [경유] [전기]'],
  [['전기', '전기'], '[전체] 휘발유 경유 전기'],
  [['전기', '경유', '전체'], '[전체] 휘발유 경유 전기'],
])('after taps on %j, the fuels are %s, with the selected ones in brackets', (taps, shown) => {
  const selection = taps.reduce((now, name) => toggleOption(now, 'fuelTypes', name), NOTHING_SELECTED);
  const options = getFilterOptions(LIST, 'fuelTypes', selection);
  expect(options.map(({ name, isSelected }) => (isSelected ? `[${name}]` : name)).join(' ')).toBe(shown);
});
