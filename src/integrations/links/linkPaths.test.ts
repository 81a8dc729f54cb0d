/*
 * Checks that link paths and screens convert into each other as `LINK_PATHS` describes. `open`
 * parses a path and flattens the nested navigation state into one string of names plus the
 * innermost parameters, which two tables of cases then compare. `TABLE` also converts each state
 * back to its path, while `EDGES` only goes from path to screen. The last block starts from
 * hand-made routes and checks their addresses.
 */
import type { NavigationState, PartialState } from '@react-navigation/native';

import { LINK_PATHS, pathConfig } from './linkPaths';
import { getScreenAddress, getStateFromScreenAddress } from './screenAddress';

type Opened = { names: string; params?: object };

/** Returns the names of the routes from the outermost navigator to the screen, and the screen's parameters. */
function open(path: string): Opened | undefined {
  let state: PartialState<NavigationState> | undefined = getStateFromScreenAddress(path, pathConfig);
  if (!state) return undefined;
  const names = [];
  let params: object | undefined;
  // Each round goes one navigator deeper, until a route has no `state`: the screen. `params` is
  // overwritten on the way, so only the screen's own parameters remain. `mypage/1` gives Main,
  // TabMyPage, MyPage and `{ tabIndex: '1' }`.
  for (; state; state = state.routes[0]!.state) {
    // `pathConfig` sets no initial routes, so a link creates one route per level. With a second
    // one, `routes[0]` might not be the focused route, and the loop could follow the wrong branch.
    expect(state.routes).toHaveLength(1);
    names.push(state.routes[0]!.name);
    params = state.routes[0]!.params;
  }
  return { names: names.join(' > '), params };
}

type Case = [path: string, names: string | undefined, params?: object];
/**
 * Jest fills `$path` and `$names` in the test titles from the properties of an object, so the
 * tuples become objects.
 */
const named = (cases: Case[]) => cases.map(([path, names, params]) => ({ path, names, params }));

/**
 * Rows must stand in the order of `LINK_PATHS`. Their paths fill every path parameter and have no
 * query, because they must come back unchanged from the round trip. The title in the `web` row is
 * therefore already percent-encoded.
 */
const TABLE: Case[] = [
  ['splash', 'Splash'],
  ['home', 'Main > TabRecommend > Recommend'],
  ['consulting/landing', 'Main > TabRecommend > IntegratedData'],
  ['bodyType/3', 'Main > TabRecommend > BodyTypeViewMore', { type: '3' }],
  ['priceRange/2000/cash', 'Main > TabRecommend > PriceRangeViewMore', { min: '2000', buyType: 'cash' }],
  ['search/1/web', 'Main > TabSearch > Search', { initIdx: '1', from: 'web' }],
  ['nonElectricSearchResult', 'Main > TabSearch > NonElectricSearchResult'],
  ['community/topic/hot', 'Main > CommunityRefine > Community', { tabType: 'hot' }],
  ['community/cafe', 'Main > CommunityRefine > CafeLanding'],
  ['mypage/1', 'Main > TabMyPage > MyPage', { tabIndex: '1' }],
  ['signupFirst', 'Auth > SignUpFirst'],
  ['subscribeGuide', 'Auth > SubscribeGuide'],
  ['login', 'Auth > Login'],
  ['emailLogin', 'Auth > EmailLogin'],
  ['interest/1', 'InterestedCar', { tabIndex: '1' }],
  ['car/123', 'CarDetail', { id: '123' }],
  ['car-match/12/34', 'CarMatch', { firstCompareId: '12', secondCompareId: '34' }],
  ['community/12/3456/7', 'CommunityDetail', { type: '12', contentId: '3456', commentId: '7' }],
  ['community/write/101/12/push', 'CommunityWrite', { forumId: '101', type: '12', from: 'push' }],
  ['web/aHR0cHM6Ly9l/%EC%A0%9C%EB%AA%A9', 'Web', { url: 'aHR0cHM6Ly9l', title: '제목' }],
  ['brand/3/BMW/EV', 'BrandPriceMain', { idCarBrand: '3', headerName: 'BMW', isEv: true }],
  ['reward', 'RewardViewMore'],
  ['estimate-calculator/55/lease', 'EstimateCalculator', { gradeId: '55', payType: 'lease' }],
  ['estimates/true', 'User > EstimateList', { isGuest: 'true' }],
  ['socialConnectionSetting', 'User > SocialConnectionSetting'],
  ['forum/101', 'Cafe > CafeDetail', { forumId: '101' }],
  ['forum/bookmark-list', 'Cafe > MyCafe'],
  ['invite', 'Invite'],
  ['invited-guest', 'InvitedGuest'],
  ['event/DC', 'Benefit', { eventKey: 'DC' }],
  ['event/result/DC', 'BenefitResult', { eventKey: 'DC' }],
  ['keywordSearch', 'KeywordSearch'],
  ['relatedPost', 'RelatedPost'],
  ['tos', 'TOS'],
  ['privacyPolicy', 'PrivacyPolicy'],
  ['myCarPrice', 'MyCarPrice'],
  ['myPoint', 'MyPoint'],
  ['pointStore', 'PointStore'],
  ['pointGuide', 'PointGuide'],
  ['kavrinRun', 'KavrinRun'],
  ['new-car-consulting-landing', 'ConsultingLanding'],
];

// A new entry in `LINK_PATHS` fails here until `TABLE` has a row at the same position.
test('every path has a case', () => {
  expect(TABLE.map(([, names]) => names)).toEqual(
    LINK_PATHS.map(({ navigators, route }) => [...navigators, route].join(' > ')),
  );
});

test.each(named(TABLE))('$path opens $names', ({ path, names, params }) => {
  // Stricter than the comparison for `EDGES`: a row without parameters needs `params` to be
  // undefined, and an empty object would fail.
  expect(open(path)).toEqual({ names, params });
  // `brand/3/BMW/EV` is parsed to `isEv: true`, which `stringify` turns back into `EV`.
  expect(getScreenAddress(getStateFromScreenAddress(path, pathConfig)!)).toBe(`/${path}`);
});

/**
 * Parameters that are not allowed disappear, but the screen still opens:
 * `car/7?city=a&division=b&token=x` loses only `token`. Of a repeated parameter the first value
 * counts, so `image=a&image=b&image=c` gives `a`. `community/cafe/33` is one segment longer than
 * the path of `CafeLanding`, so it matches the pattern of `CommunityDetail` with `type: 'cafe'`.
 * `priceRange` opens nothing because `:min` is not optional.
 */
const EDGES: Case[] = [
  ['community/topic', 'Main > CommunityRefine > Community'],
  ['community/write', 'CommunityWrite'],
  ['community/write?type=12&from=home', 'CommunityWrite', { type: '12', from: 'home' }],
  ['community/cafe/33', 'CommunityDetail', { type: 'cafe', contentId: '33' }],
  ['community/12/345?from=share', 'CommunityDetail', { type: '12', contentId: '345', from: 'share' }],
  ['car/7?city=a&division=b&token=x', 'CarDetail', { id: '7', city: 'a', division: 'b' }],
  ['event/result', 'BenefitResult'],
  ['event?eventId=5&eventRound=2&token=x', 'Benefit', { eventId: '5', eventRound: '2' }],
  [
    'nonElectricSearchResult?minPrice=1&maxCc=2&option=%5B3%5D',
    'Main > TabSearch > NonElectricSearchResult',
    {
      minPrice: '1',
      maxCc: '2',
      option: '[3]',
    },
  ],
  [
    'relatedPost?gradeId=1&image=a&image=b&image=c&brand&brand=d',
    'RelatedPost',
    { gradeId: '1', image: 'a', brand: '' },
  ],
  [
    `nonElectricSearchResult?order=${encodeURIComponent('최신 출시 순')}`,
    'Main > TabSearch > NonElectricSearchResult',
    { order: '최신 출시 순' },
  ],
  ['nonElectricSearchResult?order=anything', 'Main > TabSearch > NonElectricSearchResult'],
  ['signupFirst?platform=KAKAO&email=a@b.kr&isGuest=true&from=x', 'Auth > SignUpFirst'],
  ['subscribeGuide?platform=KAKAO&email=a@b.kr&idUser=29&kavrinEmail=c@d.kr', 'Auth > SubscribeGuide'],
  ['login?token=x&phone=010&routeName=KavrinRun', 'Auth > Login', { token: 'x', routeName: 'KavrinRun' }],
  ['estimates/true?tokenFromWebview=x', 'User > EstimateList', { isGuest: 'true' }],
  ['estimates?isGuest=true&screen=ResetPassword', 'User > EstimateList', { isGuest: 'true' }],
  ['Auth/SubscribeGuide?platform=KAKAO', undefined],
  ['Guest/GuestSignUpFirst?isGuest=true', undefined],
  ['brand/3/BMW/ev', 'BrandPriceMain', { idCarBrand: '3', headerName: 'BMW', isEv: false }],
  ['priceRange', undefined],
  ['', undefined],
  ['no/such/screen', undefined],
  ['car/%E0%A4%A', undefined],
];

test.each(named(EDGES))('"$path" opens $names', ({ path, names, params }) => {
  const opened = open(path);
  expect(opened?.names).toBe(names);
  // If all parameters are dropped, `params` is an empty object; without a screen it is undefined.
  // Both count as no parameters here. `toEqual` also ignores keys whose value is undefined, which
  // is what `order=anything` leaves behind.
  expect(opened?.params ?? {}).toEqual(params ?? {});
});

describe('the address of a screen', () => {
  const at = (name: string, params?: object) => getScreenAddress({ routes: [{ name, params }] });

  // The addresses are computed while this table is built, before its tests run. Without `forumId`,
  // the type 12 would take the place of the forum in the path of `CommunityWrite`, so `type` and
  // `from` move to the query.
  test.each([
    [
      'a navigator that has not rendered its screen yet',
      at('Main', { screen: 'TabSearch', params: { screen: 'Search', params: { initIdx: 1, from: 'web' } } }),
      '/search/1/web',
    ],
    [
      'parameters after a missing one go into the query',
      at('CommunityWrite', { type: 12, from: 'home' }),
      '/community/write?type=12&from=home',
    ],
    [
      'false is left out, because it would be read as a text',
      at('Auth', { screen: 'EmailLogin', params: { email: false, from: 'find_id' } }),
      '/emailLogin?from=find_id',
    ],
    [
      'parameters that are not in the path go into the query',
      at('CommunityDetail', { type: 12, contentId: 3, from: 'home' }),
      '/community/12/3?from=home',
    ],
    [
      'secrets and phone numbers are left out',
      at('Auth', { screen: 'Login', params: { token: 'abc', phone: '01012345678', routeName: 'KavrinRun' } }),
      '/login?routeName=KavrinRun',
    ],
    [
      'objects and parameters that links must not have are left out',
      at('Benefit', { eventId: 5, eventRound: { id: 1 }, is_participate: true }),
      '/event?eventId=5',
    ],
    [
      'the token in the address of a hosted page is masked',
      at('Web', { url: 'https://a.b/?isInApp=false&token=abc', title: 'a' }),
      '/web/https:%2F%2Fa.b%2F%3FisInApp=false&token=***/a',
    ],
    ['a screen without a path', at('Setting', { password: 'abc' }), '/Setting'],
    [
      'an electric brand',
      at('BrandPriceMain', { idCarBrand: 3, headerName: 'BMW', isEv: true }),
      '/brand/3/BMW/EV',
    ],
    [
      'any other brand',
      at('BrandPriceMain', { idCarBrand: 3, headerName: 'BMW', isEv: false }),
      '/brand/3/BMW',
    ],
  ])('%s', (_, address, expected) => expect(address).toBe(expected));
});
