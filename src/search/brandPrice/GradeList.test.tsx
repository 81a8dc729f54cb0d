/*
 * Renders grade tables and model year rows with made-up data and compares the texts that appear.
 * The grade cases share one base grade and one helper, which turns the rendered table into a list
 * of strings, so a case names only the fields that differ. Most cases compare the joined list,
 * which also fixes the order of tags and columns.
 */
import { render, screen } from '@testing-library/react-native';

import { GradeList } from './GradeList';
import { ModelRow } from './ModelRow';
import type { GradeInterface, GroupsInterface, VehicleItemInterface } from './types';

const GRADE = {
  id_cargrade: 1,
  grade: '에어',
  model: 'EV6',
  year: 2024,
  state: 3,
  price: 58_249_999,
  discount: 800_000,
  discount_per: '1.4',
  discount_installment_jasa: 1_200_000,
  discount_installment_jasa_per: '2.1',
  rank: 0,
};

function textsOf(grade: Partial<GradeInterface>, group = {}, table = {}): string[] {
  const groups = [{ group_type: '경유 1995', fuel_type: '경유', grades: [{ ...GRADE, ...grade }], ...group }];
  render(
    <GradeList gradeData={groups as GroupsInterface[]} brandName="볼보" isImported={false} {...table} />,
  );
  // The pattern needs at least one character, so empty texts drop out. Joining the children turns
  // the parts "-", "1.4" and "%" into one string.
  return screen.getAllByText(/./).map((text) => text.children.join(''));
}

/**
 * The price is cut off, not rounded: 58,249,999 won is 5,824.9999 times 10,000 won and shows as
 * 5,824.
 */
const PRICES = '5,824만원|80만원|-1.4%';

// The waiting time is `wait_monthC || wait_monthR`, so 0 and 5 give 5 months, 0 and 0 give
// immediate delivery, and 0 and null give no tag.
test.each<[Partial<GradeInterface>, string]>([
  [{ rank: 4, state: 8 }, PRICES],
  [{ state: 11, wait_monthC: 78 }, PRICES],
  [{ rank: 2, state: 4, wait_monthC: 76 }, `인기2위|대기필요|대기 76개월|${PRICES}`],
  [{ wait_monthC: 77 }, `대기 미정|${PRICES}`],
  [{ wait_monthC: 0, wait_monthR: 0 }, `즉시출고|${PRICES}`],
  [{ wait_monthC: 0, wait_monthR: 5 }, `대기 5개월|${PRICES}`],
  [{ wait_monthC: 0, wait_monthR: null }, PRICES],
  [{ state: 9, wait_monthC: 3 }, '제조사판매|5,824만원|-'],
  [{ state: 5 }, '단종 전 완판|5,824만원|-'],
  [{ state: 1, price: 0, discount: 0, discount_per: '0.0' }, '출시예정|미정|-'],
  [{ price: 0, discount: 0, discount_per: '1.5' }, '0만원|-|-1.5%'],
  [{ price: null }, '-|80만원|-1.4%'],
])('a grade with %j shows %s', (grade, row) => {
  expect(textsOf(grade).join('|')).toBe(`디젤 1995cc|출고가|할인|에어|${row}`);
});

test('texts that the server does not send are not shown as "null" or "undefined"', () => {
  const missing = { grade: null, model: null, discount_per: null } as unknown as Partial<GradeInterface>;
  const texts = textsOf(
    missing,
    { group_type: null, fuel_type: null },
    { isImported: true, category: 'EV', brandName: null },
  );
  expect(texts.join('|')).not.toMatch(/null|undefined/);
});

test('a row of an imported electric car shows the model, and has a column for the finance discount', () => {
  const texts = textsOf(
    {},
    { group_type: '전기 84', fuel_type: '전기' },
    { isImported: true, category: 'EV' },
  );
  expect(texts.join('|')).toBe(
    `전기 84kWh|출고가|할인|볼보\n금융 할인|EV6 24년식\n에어|${PRICES}|120만원|-2.1%`,
  );
});

// A lowest price of 0 gives no range, so the row shows no price even though the highest price is
// 50,000,000.
test.each([
  [35_009_000, 2, '3,500~5,000만원'],
  [35_009_000, 1, '5,000만원'],
  [0, 1, '미정'],
])(
  'a model year with a lowest price of %i won and %i grades shows the price %s',
  (min_price, grade_count, text) => {
    render(
      <ModelRow vehicleData={{ min_price, max_price: 50_000_000, grade_count } as VehicleItemInterface} />,
    );
    expect(screen.getByText(text)).toBeTruthy();
  },
);
