import type { LinkingOptions, ParamListBase } from '@react-navigation/native';

import * as routes from '@/core/navigation/routeNames';
import {
  FILTER_CHOICES,
  FILTER_RANGES,
  SEARCH_ORDER_TYPE_NAME,
  type RouteName,
  type RouteParams,
  type ScreenName,
  type StackOf,
  type TabName,
} from '@/core/navigation/routeParams';

export type LinkPath = {
  path: string;
  /** The nested navigators that open on the way to the screen. */
  through: readonly RouteName[];
  route: ScreenName;
  /** What an address may bring beside its segments. The screen never sees anything else that it names. */
  query: readonly string[];
  /** Where only some values mean anything: the screen never sees another. */
  choices?: Record<string, readonly unknown[]>;
  parse?: Record<string, (value: string) => unknown>;
  stringify?: Record<string, (value: unknown) => string>;
};

const ROOT = [] as const;
const HOME_TAB = [routes.MAIN, routes.TAB_RECOMMEND] as const;
const SEARCH_TAB = [routes.MAIN, routes.TAB_SEARCH] as const;
const COMMUNITY_TAB = [routes.MAIN, routes.TAB_COMMUNITY] as const;
const MY_PAGE_TAB = [routes.MAIN, routes.TAB_MY_PAGE] as const;

/** The parameters that a path names: "car/:id?" gives "id". */
type SegmentsOf<Path extends string> = Path extends `${infer First}/${infer Rest}`
  ? SegmentsOf<First> | SegmentsOf<Rest>
  : Path extends `:${infer Name}?` | `:${infer Name}`
    ? Exclude<Name, `${string}?`>
    : never;

/** The way to a screen: `Main` and a tab, another nested stack, or nothing for one of the root stack. */
type WayTo<Name extends ScreenName> = [StackOf<Name>] extends [never]
  ? readonly []
  : WayThrough<StackOf<Name>>;
type WayThrough<Stack> = Stack extends TabName ? readonly ['Main', Stack] : readonly [Stack];

type ParamOf<Name extends ScreenName> = keyof NonNullable<RouteParams[Name]>;

/** A row compiles only when the way leads to its route, and this has every parameter that the row names. */
const to = <Path extends string, Name extends ScreenName>(
  path: Path & ([SegmentsOf<Path>] extends [ParamOf<Name>] ? unknown : never),
  through: WayTo<Name>,
  route: Name,
  query: readonly (ParamOf<Name> | 'from')[] = ['from'],
  more?: Pick<LinkPath, 'choices' | 'parse' | 'stringify'>,
): LinkPath => ({ path, through, route, query: query as readonly string[], ...more });

/** What leads on after the login. */
const GATE = ['from', 'routeName', 'email', 'brand', 'model', 'price', 'method'] as const;

const FILTER = [
  'from',
  'isOnSale',
  'order',
  ...FILTER_CHOICES,
  ...FILTER_RANGES.flatMap((name) => [`min${name}`, `max${name}`] as const),
] as const;

/**
 * Every address of the app: links, pushes, hosted pages and the browser's address bar all use them.
 *
 * Anybody can send one. So an address says where to go, and never who somebody is or what is allowed: such values come
 * from the app's own steps. The one exception is the `token` of a login, which asks first.
 */
export const LINK_PATHS: readonly LinkPath[] = [
  to('splash', ROOT, routes.SPLASH),
  to('home', HOME_TAB, routes.RECOMMEND),
  to('consulting/landing', HOME_TAB, routes.INTEGRATED_DATA),
  to('bodyType/:type?', HOME_TAB, routes.BODY_TYPE_VIEW_MORE),
  to('priceRange/:min/:buyType?', HOME_TAB, routes.PRICE_RANGE_VIEW_MORE),
  to('search/:initIdx?/:from?', SEARCH_TAB, routes.SEARCH),
  to('nonElectricSearchResult', SEARCH_TAB, routes.NON_ELECTRIC_SEARCH_RESULT, FILTER, {
    choices: { order: Object.values(SEARCH_ORDER_TYPE_NAME) },
  }),
  to('community/topic/:tabType?', COMMUNITY_TAB, routes.COMMUNITY),
  to('community/cafe', COMMUNITY_TAB, routes.CAFE_LANDING),
  to('mypage/:tabIndex?', MY_PAGE_TAB, routes.MY_PAGE),
  to('signupFirst', [routes.AUTH], routes.SIGN_UP_FIRST, []),
  to('subscribeGuide', [routes.AUTH], routes.SUBSCRIBE_GUIDE, []),
  to('login', [routes.AUTH], routes.LOGIN, [...GATE, 'token']),
  to('emailLogin', [routes.AUTH], routes.EMAIL_LOGIN, GATE),
  to('interest/:tabIndex?', ROOT, routes.INTERESTED_CAR),
  to('car/:id?', ROOT, routes.CAR_DETAIL, ['from', 'isGallery', 'city', 'division']),
  to('car-match/:firstCompareId?/:secondCompareId?', ROOT, routes.CAR_MATCH),
  to('community/:type?/:contentId?/:commentId?', ROOT, routes.COMMUNITY_DETAIL, ['from', 'typeName', 'id']),
  to('community/write/:forumId?/:type?/:from?', ROOT, routes.COMMUNITY_WRITE, [
    'refreshPage',
    'editedType',
    'editedId',
  ]),
  to('web/:url?/:title?', ROOT, routes.WEB, ['from', 'name', 'eventKey', 'utm_source', 'utm_campaign']),
  to(
    'brand/:idCarBrand?/:headerName?/:isEv?',
    ROOT,
    routes.BRAND_PRICE_MAIN,
    ['from', 'focusModelId', 'focusModelYearId'],
    {
      parse: { isEv: (value) => value === 'EV' },
      stringify: { isEv: (value) => (value ? 'EV' : '') },
    },
  ),
  to('reward', ROOT, routes.REWARD_VIEW_MORE),
  to('estimate-calculator/:gradeId?/:payType?', ROOT, routes.ESTIMATE_CALCULATOR),
  to('estimates/:isGuest?', [routes.USER], routes.ESTIMATE_LIST, ['from', 'isJustComplete']),
  to('socialConnectionSetting', [routes.USER], routes.SOCIAL_CONNECTION_SETTING),
  to('forum/:forumId?', [routes.CAFE], routes.CAFE_DETAIL),
  to('forum/bookmark-list', [routes.CAFE], routes.MY_CAFE),
  to('invite', ROOT, routes.INVITE),
  to('invited-guest', ROOT, routes.INVITED_GUEST, ['from', 'referral']),
  to('event/:eventKey?', ROOT, routes.BENEFIT, ['from', 'eventId', 'eventRound', 'eventStatus']),
  to('event/result/:eventKey?', ROOT, routes.BENEFIT_RESULT, ['from', 'eventId']),
  to('keywordSearch', ROOT, routes.KEYWORD_SEARCH),
  to('relatedPost', ROOT, routes.RELATED_POST, [
    'from',
    'gradeId',
    'brand',
    'model',
    'grade',
    'year',
    'state',
    'rating',
    'image',
    'price',
    'discountRate',
  ]),
  to('tos', ROOT, routes.TERM_OF_SERVICES),
  to('privacyPolicy', ROOT, routes.PRIVACY_POLICY),
  to('myCarPrice', ROOT, routes.MY_CAR_PRICE),
  to('myPoint', ROOT, routes.MY_POINT),
  to('pointStore', ROOT, routes.POINT_STORE),
  to('pointGuide', ROOT, routes.POINT_GUIDE),
  to('kavrinRun', ROOT, routes.KAVRIN_RUN),
  to('new-car-consulting-landing', ROOT, routes.CONSULTING_LANDING, ['from', 'isFrom']),
];

type PathConfig = NonNullable<LinkingOptions<ParamListBase>['config']>;
type Screens = { [route: string]: { screens?: Screens } & Partial<Omit<LinkPath, 'through' | 'route'>> };

/** The table as the navigation container wants it: screens inside their navigators. */
function nestPaths(): Screens {
  const root: Screens = {};
  for (const { path, through, route, parse, stringify } of LINK_PATHS) {
    let screens = root;
    for (const navigator of through) {
      const entry = (screens[navigator] ??= {});
      screens = entry.screens ??= {};
    }
    screens[route] = { path, ...(parse && { parse }), ...(stringify && { stringify }) };
  }
  return root;
}

export const pathConfig: PathConfig = { screens: nestPaths() };
