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

/** The address of one screen. */
export type LinkPath = {
  path: string;
  /** The navigators around the screen, from the outermost one. */
  navigators: readonly RouteName[];
  route: ScreenName;
  /** Names of the parameters that the address may have in its query. All other parameters are ignored. */
  query: readonly string[];
  /** The possible values of some parameters. Other values are ignored. */
  choices?: Record<string, readonly unknown[]>;
  parse?: Record<string, (value: string) => unknown>;
  stringify?: Record<string, (value: unknown) => string>;
};

const ROOT = [] as const;
const HOME_TAB = [routes.MAIN, routes.TAB_RECOMMEND] as const;
const SEARCH_TAB = [routes.MAIN, routes.TAB_SEARCH] as const;
const COMMUNITY_TAB = [routes.MAIN, routes.TAB_COMMUNITY] as const;
const MY_PAGE_TAB = [routes.MAIN, routes.TAB_MY_PAGE] as const;

/** The names of the parameters in a path, such as "id" for "car/:id?". */
type PathParamsOf<Path extends string> = Path extends `${infer First}/${infer Rest}`
  ? PathParamsOf<First> | PathParamsOf<Rest>
  : Path extends `:${infer Name}?` | `:${infer Name}`
    ? Exclude<Name, `${string}?`>
    : never;

/**
 * The navigators around a screen: `Main` and a tab, another nested stack, or none if the screen is in the root stack.
 */
type NavigatorsOf<Name extends ScreenName> = [StackOf<Name>] extends [never]
  ? readonly []
  : NavigatorsDownTo<StackOf<Name>>;
type NavigatorsDownTo<Stack> = Stack extends TabName ? readonly ['Main', Stack] : readonly [Stack];

type ParamOf<Name extends ScreenName> = keyof NonNullable<RouteParams[Name]>;

/** Lets the compiler report a path with a parameter that the screen doesn't have: its type is `never` then. */
type PathFor<Name extends ScreenName, Path extends string> = [PathParamsOf<Path>] extends [ParamOf<Name>]
  ? Path
  : never;

/**
 * Describes the address of one screen, for example `createLinkPath('car/:id?', ROOT, routes.CAR_DETAIL)`. The types
 * only let the compiler find mistakes: navigators that don't contain the screen, and parameters that the screen
 * doesn't have.
 */
const createLinkPath = <Path extends string, Name extends ScreenName>(
  path: Path & PathFor<Name, Path>,
  navigators: NavigatorsOf<Name>,
  route: Name,
  query: readonly (ParamOf<Name> | 'from')[] = ['from'],
  options?: Pick<LinkPath, 'choices' | 'parse' | 'stringify'>,
): LinkPath => ({ path, navigators, route, query: query as readonly string[], ...options });

/** The parameters of the login screens. Most of them are passed on to the screen that opens after the login. */
const LOGIN_PARAMS = ['from', 'routeName', 'email', 'brand', 'model', 'price', 'method'] as const;

const FILTER_PARAMS = [
  'from',
  'isOnSale',
  'order',
  ...FILTER_CHOICES,
  ...FILTER_RANGES.flatMap((name) => [`min${name}`, `max${name}`] as const),
] as const;

/**
 * The addresses of all screens that links can open. Pushes, hosted pages and the browser's address bar use them, too.
 *
 * Anybody can send such a link to a user. So no parameter may sign the user in or give the user any rights. The only
 * exception is the `token` of the login screen, which asks the user before it uses the token.
 */
export const LINK_PATHS: readonly LinkPath[] = [
  createLinkPath('splash', ROOT, routes.SPLASH),
  createLinkPath('home', HOME_TAB, routes.RECOMMEND),
  createLinkPath('consulting/landing', HOME_TAB, routes.INTEGRATED_DATA),
  createLinkPath('bodyType/:type?', HOME_TAB, routes.BODY_TYPE_VIEW_MORE),
  createLinkPath('priceRange/:min/:buyType?', HOME_TAB, routes.PRICE_RANGE_VIEW_MORE),
  createLinkPath('search/:initIdx?/:from?', SEARCH_TAB, routes.SEARCH),
  createLinkPath('nonElectricSearchResult', SEARCH_TAB, routes.NON_ELECTRIC_SEARCH_RESULT, FILTER_PARAMS, {
    choices: { order: Object.values(SEARCH_ORDER_TYPE_NAME) },
  }),
  createLinkPath('community/topic/:tabType?', COMMUNITY_TAB, routes.COMMUNITY),
  createLinkPath('community/cafe', COMMUNITY_TAB, routes.CAFE_LANDING),
  createLinkPath('mypage/:tabIndex?', MY_PAGE_TAB, routes.MY_PAGE),
  createLinkPath('signupFirst', [routes.AUTH], routes.SIGN_UP_FIRST, []),
  createLinkPath('subscribeGuide', [routes.AUTH], routes.SUBSCRIBE_GUIDE, []),
  createLinkPath('login', [routes.AUTH], routes.LOGIN, [...LOGIN_PARAMS, 'token']),
  createLinkPath('emailLogin', [routes.AUTH], routes.EMAIL_LOGIN, LOGIN_PARAMS),
  createLinkPath('interest/:tabIndex?', ROOT, routes.INTERESTED_CAR),
  createLinkPath('car/:id?', ROOT, routes.CAR_DETAIL, ['from', 'isGallery', 'city', 'division']),
  createLinkPath('car-match/:firstCompareId?/:secondCompareId?', ROOT, routes.CAR_MATCH),
  createLinkPath('community/:type?/:contentId?/:commentId?', ROOT, routes.COMMUNITY_DETAIL, [
    'from',
    'typeName',
    'id',
  ]),
  createLinkPath('community/write/:forumId?/:type?/:from?', ROOT, routes.COMMUNITY_WRITE, [
    'refreshPage',
    'editedType',
    'editedId',
  ]),
  createLinkPath('web/:url?/:title?', ROOT, routes.WEB, [
    'from',
    'name',
    'eventKey',
    'utm_source',
    'utm_campaign',
  ]),
  createLinkPath(
    'brand/:idCarBrand?/:headerName?/:isEv?',
    ROOT,
    routes.BRAND_PRICE_MAIN,
    ['from', 'focusModelId', 'focusModelYearId'],
    {
      parse: { isEv: (value) => value === 'EV' },
      stringify: { isEv: (value) => (value ? 'EV' : '') },
    },
  ),
  createLinkPath('reward', ROOT, routes.REWARD_VIEW_MORE),
  createLinkPath('estimate-calculator/:gradeId?/:payType?', ROOT, routes.ESTIMATE_CALCULATOR),
  createLinkPath('estimates/:isGuest?', [routes.USER], routes.ESTIMATE_LIST, ['from', 'isJustComplete']),
  createLinkPath('socialConnectionSetting', [routes.USER], routes.SOCIAL_CONNECTION_SETTING),
  createLinkPath('forum/:forumId?', [routes.CAFE], routes.CAFE_DETAIL),
  createLinkPath('forum/bookmark-list', [routes.CAFE], routes.MY_CAFE),
  createLinkPath('invite', ROOT, routes.INVITE),
  createLinkPath('invited-guest', ROOT, routes.INVITED_GUEST, ['from', 'referral']),
  createLinkPath('event/:eventKey?', ROOT, routes.BENEFIT, ['from', 'eventId', 'eventRound', 'eventStatus']),
  createLinkPath('event/result/:eventKey?', ROOT, routes.BENEFIT_RESULT, ['from', 'eventId']),
  createLinkPath('keywordSearch', ROOT, routes.KEYWORD_SEARCH),
  createLinkPath('relatedPost', ROOT, routes.RELATED_POST, [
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
  createLinkPath('tos', ROOT, routes.TERM_OF_SERVICES),
  createLinkPath('privacyPolicy', ROOT, routes.PRIVACY_POLICY),
  createLinkPath('myCarPrice', ROOT, routes.MY_CAR_PRICE),
  createLinkPath('myPoint', ROOT, routes.MY_POINT),
  createLinkPath('pointStore', ROOT, routes.POINT_STORE),
  createLinkPath('pointGuide', ROOT, routes.POINT_GUIDE),
  createLinkPath('kavrinRun', ROOT, routes.KAVRIN_RUN),
  createLinkPath('new-car-consulting-landing', ROOT, routes.CONSULTING_LANDING, ['from', 'isFrom']),
];

type PathConfig = NonNullable<LinkingOptions<ParamListBase>['config']>;
type Screens = { [route: string]: { screens?: Screens } & Partial<Omit<LinkPath, 'navigators' | 'route'>> };

/**
 * Converts `LINK_PATHS` to the form that React Navigation expects: an object that contains the screens inside their
 * navigators, such as `{ Main: { screens: { TabSearch: { screens: { Search: { path } } } } } }`.
 */
function createScreenTree(): Screens {
  const rootScreens: Screens = {};
  for (const { path, navigators, route, parse, stringify } of LINK_PATHS) {
    // Go down to the innermost navigator, and add the navigators that are still missing.
    let screens = rootScreens;
    for (const name of navigators) {
      const navigator = (screens[name] ??= {});
      navigator.screens ??= {};
      screens = navigator.screens;
    }
    screens[route] = { path, ...(parse && { parse }), ...(stringify && { stringify }) };
  }
  return rootScreens;
}

export const pathConfig: PathConfig = { screens: createScreenTree() };
