/*
 * Renders the card once per table row and checks how the sale state and the discount together
 * decide the discount text, the price text and its colour.
 */
import { render, screen } from '@testing-library/react-native';

import { CAR_STATUS_TYPE } from '@/core/config/constants';
import { Colors } from '@/core/theme';

import { RankedCarCard } from './RankedCarCard';

const { sale, releasingSoon, temporarilyStopSelling, discontinued } = CAR_STATUS_TYPE;
const { black, grey400 } = Colors.base;

// The columns after the title are the state, the discount passed in, the discount text expected
// (null for none), the price text and its colour. Only the exact string '0.0' hides a discount, so
// '0' appears as '0%'.
test.each([
  ['on sale', sale, '12.5', '12.5%', '3,500', black],
  ['without a discount', sale, '0.0', null, '3,500', black],
  ['with a discount of another form', sale, '0', '0%', '3,500', black],
  ['not sold for now', temporarilyStopSelling, '12.5', null, '3,500', grey400],
  ['discontinued', discontinued, '12.5', '12.5%', '3,500', black],
  ['announced', releasingSoon, '12.5', null, '미정', grey400],
])('a car %s shows its price', (_, state, discount, discountText, price, color) => {
  render(
    <RankedCarCard
      state={state}
      itemIndex={1}
      imageUrl=""
      modelInfo="그랜저 22년식"
      gradeInfo="프리미엄"
      discount={discount}
      price="3,500"
      onPressCarViewMore={jest.fn()}
    />,
  );
  // The card's `{discount}%` gives two children, such as '12.5' and '%', so they are joined before
  // the comparison.
  expect(screen.queryByText(/%$/)?.props.children.join('') ?? null).toBe(discountText);
  expect(screen.getByText(price)).toHaveStyle({ color });
  expect(screen.queryAllByText(/만원/)).toHaveLength(price === '미정' ? 0 : 1);
  // `itemIndex` is 1, but without `isRankingNumber` no rank may appear.
  expect(screen.queryByText('1')).toBeNull();
});
