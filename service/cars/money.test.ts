import { findCar } from './catalogue';
import { monthlyPriceOf, registerTaxOf, yearlyFuelOf, yearlyInsuranceOf, yearlyTaxOf } from './money';

test.each([
  [1029, [494_980, 353_100, 379_190, 649_220, 810_000, 2_381_900]],
  [1361, [904_880, 657_400, 701_340, 519_480, 1_693_000, 4_664_540]],
  [1223, [769_880, 506_260, 553_950, 130_000, 1_155_000, 2_306_180]],
])('grade %i by instalment, lease and rent, with its tax, insurance and register tax', (id, amounts) => {
  const car = findCar(id)!;
  const monthly = (['instalment', 'lease', 'rent'] as const).map((type) => monthlyPriceOf(car, type));
  expect([...monthly, yearlyTaxOf(car), yearlyInsuranceOf(car), registerTaxOf(car)]).toEqual(amounts);
});

test('a year of fuel or electricity', () => {
  expect([1029, 1361, 1223].map((id) => yearlyFuelOf(findCar(id)!))).toEqual([
    2_803_000, 2_711_000, 1_269_000,
  ]);
});
