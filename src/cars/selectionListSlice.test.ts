/*
 * Runs action sequences through the real reducer, without a store. One state with every field
 * filled is the common starting point: the first tests check how it is built and what each reset
 * leaves alone. The last two send drafts through the restore action, where a field may be absent
 * altogether.
 */
import type { UnknownAction } from '@reduxjs/toolkit';

import { noSelections, selectionListSlice, type SelectionListState } from './selectionListSlice';

const { actions, reducer } = selectionListSlice;
const after = (steps: UnknownAction[], start: SelectionListState = noSelections) =>
  steps.reduce(reducer, start);

/**
 * Written out as literals, so a changed key or default in the slice fails here.
 */
const ALL_RENT = { 200000: 4, 400000: 4, 600000: 4, 800000: 4, 1000000: 4 } as const;

/**
 * Tags and comparison cars arrive in two actions each, because those reducers must merge with what
 * is there instead of replacing it. The ids differ between fields, so a value in the wrong field
 * shows up.
 */
const filled = after([
  actions.handleCarDataSetAction({ gradeId: 1 }),
  actions.setPriceRangeBuyType({ key: 400000, data: 2 }),
  actions.handleCarTagDataSetAction({ 0: { id: 0 } }),
  actions.handleCarTagDataSetAction({ 2: { id: 2 } }),
  actions.handleConsultingCarDataSetAction({ gradeId: 2 }),
  actions.handleCarComparisonDataSetAction({ carOne: { gradeId: 3 } }),
  actions.handleCarComparisonDataSetAction({ carTwo: { gradeId: 4 } }),
  actions.handleProductCategoryDataSetAction({ productName: '기타', productId: 7 }),
  actions.handleShowroomDataSetAction({ id: 5 }),
  actions.handleServiceCenterDataSetAction({ id: 6 }),
  actions.handleCityDataSetAction({ city: '서울' }),
  actions.handleBrandSearchCityDataSetAction({ city: '경기', division: '수원시' }),
]);

test('each choice is stored in the field whose name stored drafts use', () => {
  expect(filled).toEqual({
    carData: { gradeId: 1 },
    buyType: { ...ALL_RENT, 400000: 2 },
    carTagData: { 0: { id: 0 }, 2: { id: 2 } },
    consultingCarData: { gradeId: 2 },
    carComparisonData: { carOne: { gradeId: 3 }, carTwo: { gradeId: 4 } },
    productCategoryData: { productName: '기타', productId: 7 },
    showroomData: { id: 5 },
    serviceCenterData: { id: 6 },
    cityData: { city: '서울' },
    brandSearchCityData: { city: '경기', division: '수원시' },
  });
});

// Each row holds only the fields that differ from the filled state. The store reset row therefore
// also proves that the rent choice of 2 at 400000 and both cities survive.
test.each<[UnknownAction, SelectionListState]>([
  [actions.handleCarTagDataCloseAction(0), { carTagData: { 2: { id: 2 } } }],
  [
    actions.handleCarComparisonDataResetAction('carOne'),
    { carComparisonData: { carOne: {}, carTwo: { gradeId: 4 } } },
  ],
  [actions.handleBuyTypeDataResetAction(), { buyType: ALL_RENT }],
  [actions.handleSelectionDataResetAction('showroomData'), { showroomData: {} }],
  [
    actions.handleSelectionListStoreResetAction(),
    {
      carData: {},
      carTagData: {},
      consultingCarData: {},
      carComparisonData: {},
      productCategoryData: {},
      showroomData: {},
      serviceCenterData: {},
    },
  ],
  [actions.handleSelectionDataTempSetAction(undefined), {}],
])('$type changes only its own fields', (action, changed) => {
  expect(reducer(filled, action)).toEqual({ ...filled, ...changed });
});

test('a restored draft equals the stored one', () => {
  // The extra key must vanish, since only fields named in the initial state are copied.
  const draft = JSON.parse(JSON.stringify({ ...filled, stranger: {} })) as SelectionListState;
  expect(after([actions.handleSelectionDataTempSetAction(draft)])).toStrictEqual(filled);
});

test('fields that a draft lacks are missing after it was restored, and can be set again', () => {
  const restored = reducer(filled, actions.handleSelectionDataTempSetAction({ carData: { gradeId: 9 } }));
  // The strict comparison also rejects keys that are present but undefined.
  expect(restored).toStrictEqual({ carData: { gradeId: 9 } });
  const steps = [
    actions.handleCarTagDataCloseAction(0),
    actions.handleCarComparisonDataResetAction('carTwo'),
    actions.setPriceRangeBuyType({ key: 200000, data: 3 }),
  ];
  // Closing a tag creates no tag field, and the buy type holds just the new key, without defaults
  // for the other ranges.
  expect(after(steps, restored)).toEqual({
    ...restored,
    carComparisonData: { carTwo: {} },
    buyType: { 200000: 3 },
  });
});
