import { getIsWritableForum, parseForumId } from './cafeRules';

const HOST_CAFE = { forumType: 2, enableUser: 0, ownerUserId: 7, staffUserIdList: [8] };

test.each([
  ['anybody on the all-users board', { ...HOST_CAFE, forumType: 1, myUserId: null }, true],
  ['anybody where posting is open', { ...HOST_CAFE, enableUser: 1, myUserId: null }, true],
  ['the owner', { ...HOST_CAFE, myUserId: 7 }, true],
  ['the staff', { ...HOST_CAFE, myUserId: 8 }, true],
  ['another member', { ...HOST_CAFE, myUserId: 9 }, false],
  ['a guest where no owner is named', { enableUser: 0, ownerUserId: null, myUserId: null }, false],
  ['the owner where the rule is missing', { ownerUserId: 7, myUserId: 7 }, false],
])('%s may write: %j → %s', (_, writer, may) => expect(getIsWritableForum(writer)).toBe(may));

test.each([
  ['101', 101],
  [101, 101],
  ['1.5', undefined],
  ['../1', undefined],
  ['', undefined],
  [undefined, undefined],
])('the id %j of a link is %s', (given, id) => expect(parseForumId(given)).toBe(id));
