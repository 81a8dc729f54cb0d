/*
 * Checks the money calculations on the catalogue's own data: three grades against exact amounts,
 * then all cars against rules for their offers. A change to the finance data or to a formula can
 * therefore fail these tests.
 */
import { cars, findCar } from './catalogue';
import {
  monthlyPriceOf,
  getFinanceOffers,
  calculateRegistrationTax,
  getFinanceTerms,
  calculateYearlyFuelCost,
  calculateYearlyInsurance,
  calculateYearlyTax,
} from './money';

test.each([
  [1029, [497_370, 514_580, 539_010, 649_220, 810_000, 2_381_900]],
  [1361, [904_880, 954_210, 995_880, 519_480, 1_693_000, 4_664_540]],
  [1223, [773_600, 757_000, 802_380, 130_000, 1_155_000, 2_306_180]],
])('grade %i: monthly prices, yearly tax, yearly insurance and registration tax', (id, amounts) => {
  const car = findCar(id)!;
  const monthly = (['instalment', 'lease', 'rent'] as const).map((type) => monthlyPriceOf(car, type));
  expect([
    ...monthly,
    calculateYearlyTax(car),
    calculateYearlyInsurance(car),
    calculateRegistrationTax(car),
  ]).toEqual(amounts);
});

test('the yearly cost of fuel or electricity', () => {
  expect([1029, 1361, 1223].map((id) => calculateYearlyFuelCost(findCar(id)!))).toEqual([
    2_803_000, 2_711_000, 1_269_000,
  ]);
});

/** Matches the names of the companies whose offers the calculator of the app doesn't show. */
const HIDDEN_COMPANIES = /롯데|DGB|삼성카드 다이렉트/;

test('no two offers cost the same, a longer term costs less each month, and the app shows the cheapest offer', () => {
  // Collects the failures, so that one run lists them all.
  const faults: string[] = [];
  for (const car of cars) {
    for (const buyType of ['instalment', 'lease', 'rent'] as const) {
      // `Infinity` lets the first term pass. The terms must come in rising order for this
      // comparison.
      let lowestOfShorterTerm = Infinity;
      for (const months of getFinanceTerms(car, buyType)) {
        const offers = getFinanceOffers(car, { buyType, months, advanceShare: 0.3 });
        const payments = offers.map(({ monthlyPay }) => monthlyPay);
        // The offers are sorted, so the first payment is the lowest. Payments are already rounded
        // to 10 won: 497,371 and 497,374 would count as equal. A term without offers is a fault
        // too, because a comparison with `undefined` is false, and `offers[0]` is then not read.
        const isSound =
          new Set(payments).size === payments.length &&
          payments[0]! < lowestOfShorterTerm &&
          !HIDDEN_COMPANIES.test(offers[0]!.company.name);
        if (!isSound) faults.push(`${car.grade.id} ${buyType} ${months}: ${payments.join()}`);
        lowestOfShorterTerm = payments[0]!;
      }
    }
  }
  expect(faults).toEqual([]);
});
