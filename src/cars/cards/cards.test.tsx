/*
 * Checks what the cards show and which callbacks a tap reaches, by rendering them on a named
 * route. The first tables fix the texts and colours for each sale state and for unusual values.
 * The later tests cover tags, votes and the post editor, where the route name and the editing flag
 * together decide if a car can be changed. The flag lives in a store that the tests share, so it
 * is reset before each one.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { Colors } from '@/core/theme';
import { handleIsEditingSetAction } from '@/posts/editorSlice';
import { store } from '@/shell/store';
import { Toast } from '@/ui/overlays/Toast';
import { renderOnRoute } from '@test/renderOnRoute';

import { CarTagItem } from './CarTagItem';
import { CarTagList } from './CarTagList';
import { VsCarCard } from './VsCarCard';
import { VsComparisonBlock } from './VsComparisonBlock';

const { red_kavrin: red, blue_kavrin: blue } = Colors.primary;
const { grey500: grey, grey800: dark } = Colors.base;

/**
 * The price ends in 9,999 to show that amounts are cut, not rounded: 35,559,999 reads 3,555만원.
 * Less a discount of 1,200,000 it is 34,359,999, which reads 3,435만원.
 */
const CAR = { brand: '현대', model: '그랜저', grade: '프리미엄', year: 2023, rating: 4, price: 35_559_999 };
const REFUSAL = '수정할 수 없습니다.';

/**
 * Returns the texts on the screen in order, with the pieces of one element joined. The pattern
 * needs one character, so empty texts are left out.
 */
const shownTexts = () => screen.getAllByText(/./).map((text) => text.children.join(''));

let toast: jest.SpyInstance;
beforeEach(() => {
  toast = jest.spyOn(Toast, 'show').mockReturnValue();
  store.dispatch(handleIsEditingSetAction(false));
});
afterEach(() => jest.restoreAllMocks());

// The columns are the state, the rating, the tag and its colour, the price and its colour, and the
// discount rate. A null means that the card leaves this part out. A missing state gives the same
// card as state 8.
test.each([
  [1, null, '출시예정', blue, '미정', grey, null],
  [2, null, '사전예약', blue, '3,555만원', red, '3.4%할인'],
  [3, '4.0', null, null, '3,435만원', red, '3.4%할인'],
  [4, '4.0', '대기필요', red, '3,435만원', red, '3.4%할인'],
  [5, '4.0', '단종 전 완판', dark, '3,555만원', grey, null],
  [6, '4.0', '단종', dark, '3,555만원', grey, null],
  [7, '4.0', '판매일시중단', dark, '3,555만원', grey, null],
  [8, '4.0', null, null, '3,555만원', red, '3.4%할인'],
  [9, '4.0', '제조사판매', dark, '3,555만원', grey, null],
  [10, '4.0', '소량재고', red, '3,435만원', red, '3.4%할인'],
  [11, '4.0', '단종', dark, '3,555만원', grey, null],
  [undefined, '4.0', null, null, '3,555만원', red, '3.4%할인'],
])('the card of a grade in sale state %s', (state, rating, tag, tagColor, price, priceColor, rate) => {
  renderOnRoute(<CarTagItem {...CAR} statusNum={state} discount={1_200_000} discountRate={3.4} />);
  // Dropping the nulls leaves the exact list of texts, so the test also fails if a card shows
  // something extra or in another order.
  expect(shownTexts()).toEqual([rating, tag, '현대 그랜저 23년식', '프리미엄', price, rate].filter(Boolean));
  expect(screen.getByText(price)).toHaveStyle({ color: priceColor });
  if (tag) expect(screen.getByText(tag)).toHaveStyle({ color: tagColor! });
});

// Zero counts as a known value, so a rate of 0 still reads "0%할인". The year "2005" loses its
// leading zero, and 9,999 won is less than one unit of 10,000, so it reads "0만원".
test.each([
  [{ discountRate: 0 }, '0%할인'],
  [{ rating: 3.75 }, '3.75'],
  [{ year: '2005' }, '현대 그랜저 5년식'],
  [{ price: 9_999 }, '0만원'],
])('a card with %o reads %s', (values, text) => {
  renderOnRoute(<CarTagItem {...CAR} statusNum={3} {...values} />);
  expect(shownTexts()).toContain(text);
});

// The discount is given on purpose: in JavaScript, null minus 1,200,000 is a negative number and
// not an error, so a card that subtracts without a check would show a price.
test.each([2, 3])('a card in sale state %i shows no price if it is unknown', (statusNum) => {
  renderOnRoute(<CarTagItem {...CAR} statusNum={statusNum} price={null} discount={1_200_000} />);
  expect(shownTexts().join()).not.toMatch(/만원|null|NaN/);
});

test('the card of a model year shows the rating in any sale state and the price range, and a tap passes on the brand', () => {
  const press = jest.fn();
  // The range is in units of 10,000 won: 23,920,000 gives 2,392 and 38,110,000 gives 3,811. In
  // state 1 the card of a grade hides its rating and reads "미정", but with `isNoGrade` it does
  // neither.
  const model = { brandId: 36, numOfGrades: 7, minPrice: 23_920_000, maxPrice: 38_110_000 };
  renderOnRoute(<CarTagItem {...CAR} {...model} isNoGrade statusNum={1} handleCarTagPress={press} />);
  expect(shownTexts()).toEqual(['4.0', '현대 그랜저 23년식', '+7개 등급', '2,392~3,811만원']);
  fireEvent.press(screen.getByRole('button'));
  expect(press.mock.calls).toEqual([[{ isNoGrade: true, brandId: 36, brand: '현대' }]]);
});

test.each([
  ['CommunityWrite', false, false, true],
  ['CommunityWrite', true, false, false],
  ['BestShotWrite', true, true, true],
  ['CommunityDetail', false, false, false],
])('a tag on %s, editing %s, editable %s, can be closed: %s', (name, isEditing, isEditable, canClose) => {
  const press = jest.fn();
  const flags = { isEditing, isEditable };
  renderOnRoute(<CarTagItem {...CAR} {...flags} gradeId={7} statusNum={3} handleCarTagPress={press} />, {
    name,
  });
  expect(screen.queryByLabelText('닫기') !== null).toBe(canClose);
  fireEvent.press(screen.getByText('프리미엄'));
  // The refusal follows `isEditing`, not the close button: the tag on `BestShotWrite` can be
  // closed, yet a tap on it is refused.
  expect(toast.mock.calls).toEqual(isEditing ? [[REFUSAL]] : []);
  expect(press.mock.calls).toEqual(isEditing ? [] : [[{ gradeId: 7, statusNum: 3 }]]);
});

test('tags are sorted by their keys, and each close button passes on the key of its tag', () => {
  const close = jest.fn();
  // JavaScript lists integer keys in ascending order, however they were added, so 10, 0, 2 become
  // 0, 2, 10. Sorting them as text would put 10 before 2. Key 0 also checks that a falsy key is
  // passed on.
  const tags = Object.fromEntries([10, 0, 2].map((id) => [id, { ...CAR, id, grade: `등급 ${id}` }]));
  renderOnRoute(<CarTagList carTagData={tags} isEditable handleCarTagDataClose={close} />);
  expect(shownTexts().filter((text) => text.startsWith('등급'))).toEqual(['등급 0', '등급 2', '등급 10']);
  screen.getAllByLabelText('닫기').forEach((button) => fireEvent.press(button));
  expect(close.mock.calls).toEqual([[0], [2], [10]]);
});

test.each([
  [3, '60%', '60%(3명)'],
  [0, '60%', '0%(0명)'],
  [3, undefined, '0%(0명)'],
])('%i votes with the share %s read %s, and a tap there only votes', (count, percentage, text) => {
  const handlers = { handleVsVotePress: jest.fn(), handleItemClick: jest.fn() };
  renderOnRoute(
    <VsCarCard {...CAR} {...handlers} isVotable gradeId={7} count={count} percentage={percentage} />,
  );
  fireEvent.press(screen.getByText(text));
  expect(handlers.handleVsVotePress.mock.calls).toEqual([[7]]);
  // The vote bar is a sibling of the pressable car area, not a child, so one tap must not reach
  // both handlers.
  expect(handlers.handleItemClick).not.toHaveBeenCalled();
});

describe('the two cars of a vote in the post editor', () => {
  // Sets the store and the prop to the same value, because the cards read the first and the block
  // reads the second. The returned function gives the calls so far, in the order first car, second
  // car, close.
  function renderBlock(isEditing: boolean) {
    const handlers = {
      handleCarComparisonOneToggle: jest.fn(),
      handleCarComparisonTwoToggle: jest.fn(),
      handleCarComparisonClose: jest.fn(),
    };
    store.dispatch(handleIsEditingSetAction(isEditing));
    const pair = { carOne: { ...CAR, status: 4, discountRate: 3.4 }, carTwo: {} };
    renderOnRoute(<VsComparisonBlock {...handlers} isEditing={isEditing} carComparisonData={pair} />, {
      name: 'CommunityWrite',
    });
    return () => Object.values(handlers).map(({ mock }) => mock.calls.length);
  }

  test('can be changed one by one, or removed, in a new post', () => {
    const countCalls = renderBlock(false);
    // Without a `gradeId` no request is sent, so the discount is estimated: 3.4 per cent of
    // 35,559,999 is about 1,209,040, which leaves about 34,350,959 and reads 3,435만원.
    expect(shownTexts()).toEqual(expect.arrayContaining(['대기필요', '3,435만원', '3.4%할인', '0%(0명)']));
    fireEvent.press(screen.getByLabelText('차량 변경'));
    expect(countCalls()).toEqual([1, 0, 0]);
    fireEvent.press(screen.getByText('차량 선택'));
    expect(countCalls()).toEqual([1, 1, 0]);
    fireEvent.press(screen.getByLabelText('닫기'));
    expect(countCalls()).toEqual([1, 1, 1]);
  });

  test('do not disable the cards of another post or a comparison that is open above the editor', () => {
    // The flag is true but the route is not the editor, so the card must open as usual. This fails
    // if the card checks the flag alone.
    store.dispatch(handleIsEditingSetAction(true));
    const open = jest.fn();
    renderOnRoute(<VsCarCard {...CAR} handleItemClick={open} />, { name: 'CommunityDetail' });
    fireEvent.press(screen.getByText('프리미엄'));
    expect([open.mock.calls.length, toast.mock.calls.length]).toEqual([1, 0]);
  });

  test('cannot be changed in a published post', () => {
    renderBlock(true);
    expect(screen.queryByLabelText(/닫기|차량 변경/)).toBeNull();
    fireEvent.press(screen.getByText('프리미엄'));
    expect(toast.mock.calls).toEqual([[REFUSAL]]);
  });
});
