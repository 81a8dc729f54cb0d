import { STOCK_INQUIRY_ANSWERER_ID } from '@/core/config/constants';

import { checkIsCommentPrevented, getSelectedValue, getTagTopicName } from './postRules';

test.each([
  [13, '4천만원', '구매고민'],
  [12, '', '자유주제'],
  [13, 0, '자유주제'],
  [11, 35_000_000, '오너리뷰'],
  [42, '', '재고문의'],
])('topic %i with the price %p reads %s', (type, price, name) =>
  expect(getTagTopicName(type, price)).toBe(name),
);

test.each([
  [42, 7, true],
  [42, 5, false],
  [42, STOCK_INQUIRY_ANSWERER_ID, false],
  [13, 7, false],
])(
  'on a post of topic %i by member 5, member %i is prevented from commenting: %s',
  (communityType, myUserId, isPrevented) => {
    const ref = { current: { focus: jest.fn() } };
    expect(checkIsCommentPrevented({ communityType, myUserId, contentUserId: 5, ref })).toBe(isPrevented);
    expect(ref.current.focus).toHaveBeenCalledTimes(isPrevented ? 0 : 1);
  },
);

test('a field is found in comments and in their replies', () => {
  const reply = { id_comment_info: 3, comment: '답글' };
  const comments = [
    { id_comment_info: 1, comment: '댓글' },
    { id_comment_info: 2, comment: '둘째', infos: [reply] },
  ];
  expect([1, 3, 4].map((id) => getSelectedValue(comments, id, 'comment'))).toEqual(['댓글', '답글', '']);
});
