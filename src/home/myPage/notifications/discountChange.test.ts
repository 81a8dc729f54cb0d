import { Colors } from '@/core/theme';

import { calcDiscountBaseOnLastMonth } from './discountChange';

const { blue_kavrin: blue, red_kavrin: red } = Colors.primary;
const grey = Colors.base.grey600;

test.each([
  [1_200_000, 200_000, '저번달 대비 할인율이 20만원 (20%) 상승하였습니다.', blue],
  [40_000, 10_000, '저번달 대비 할인율이 1만원 (33.33%) 상승하였습니다.', blue],
  [20_000, -10_000, '저번달 대비 할인율이 1만원 (33.34%) 하락하였습니다.', red],
  [930_000, -70_000, '저번달 대비 할인율이 7만원 (7%) 하락하였습니다.', red],
  [500_000, 500_000, '저번달 대비 할인율이 50만원 상승하였습니다.', blue],
  [500_000, 0, '저번달 할인율과 동일합니다.', grey],
  [500_000, null, '', grey],
])('%i won changed by %s reads "%s"', (current, change, info, color) =>
  expect(calcDiscountBaseOnLastMonth(current, change)).toEqual({ info, color }),
);
