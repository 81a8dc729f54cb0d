import type { QueryKey } from '@tanstack/react-query';

/** A number from a screen, its text from a link. An opener must name it, but a hosted page may have sent none. */
type Id = number | string | undefined;

/** Where the user came from. It travels into the analytics events. */
export type From = { from?: string };

/** Opens a nested navigator at one of its screens. */
type Inside<Params, Name extends keyof Params> =
  | { [Screen in Name]: { screen: Screen; params?: Params[Screen]; initial?: boolean } }[Name]
  | (From & { screen?: undefined; params?: undefined });

/** The car that an auto-cashback is asked for. `price` is in 만원; `method` 1 is by instalments, 2 at once. */
export type CashbackApplication = { brand: string; model: string; price: number; method: 1 | 2 };

export type LoginParams = From &
  Partial<CashbackApplication> & {
    /** Where the member goes after the login: a route of the root stack, or a key of `navigateAfterLogin`. */
    routeName?: string;
    email?: string | false;
    /** The number that was just signed up with. */
    phone?: string;
    /** The grades of the comparison that asked for the login. */
    carOne?: Id;
    carTwo?: Id;
  };

export type SignUpParams = From & {
  /** Only when the account is made for a social sign-in, and then with that account's address. */
  platform?: string;
  email?: string;
  /** Fills in what is known of the signed-in guest. */
  isGuest?: boolean;
};

export type WebRouteParams = From & {
  /** The address, or its Base64 text. */
  url?: string;
  title?: string;
  /** The page's name in analytics of the popups. */
  name?: string;
  /** Route to which the login returns. */
  eventKey?: string;
  utm_source?: string;
  utm_campaign?: string;
};

export type BrandPriceRouteParams = From & {
  /** "electric" in electric mode. */
  idCarBrand: Id;
  headerName?: string;
  isEv?: boolean;
  focusModelId?: Id;
  focusModelYearId?: Id;
  queryParams?: { brand_name?: string; area_1?: string };
};

export const FILTER_RANGES = ['Price', 'Fuel', 'Cc', 'Power', 'Torque', 'ZeroToHundred'] as const;
export const FILTER_CHOICES = [
  'carType',
  'fuelType',
  'capacity',
  'brandId',
  'drivingSystem',
  'engineType',
  'intakeSystem',
  'transmissionType',
  'option',
] as const;

/** The server's keys with their labels. Results open in the first order. */
export const SEARCH_ORDER_TYPE_NAME = {
  discount: '할인율 높은 순',
  release_date: '최신 출시 순',
  price: '실거래가 낮은 순',
  views: '조회수 높은 순',
} as const;

type RangeName = (typeof FILTER_RANGES)[number];
type ChoiceName = (typeof FILTER_CHOICES)[number];

/** A link can carry a whole filter, all as texts: the bounds as numbers, the choices as JSON lists. */
export type SearchResultParams = From &
  Partial<Record<`${'min' | 'max'}${RangeName}` | ChoiceName | 'isOnSale' | 'order', string>>;

export type RelatedPostParams = From & {
  gradeId: number;
  brand?: string;
  model?: string;
  grade?: string;
  year?: number | string | null;
  /** The sale state. */
  state?: number;
  rating?: number | null;
  image?: string | null;
  /** Before the discount. */
  price?: number | string | null;
  discountRate?: number | string | null;
};

export type CommunityDetailParams = From & {
  /** The topic's number. */
  type: Id;
  contentId: Id;
  typeName?: string;
  /** Links may carry one; the screen does not read it. */
  commentId?: Id;
  /** The cached list, and its page, whose like count follows the post's. */
  queryKey?: QueryKey | string;
  pageParamsKey?: number;
  onGoBack?: () => void;
  /** With a new one the post gets a screen of its own, instead of reusing an open one. */
  id?: string;
};

export type CommentDetailParams = From & {
  type: Id;
  contentId: Id;
  /** The thread's first comment. */
  commentId: Id;
  /** The post's author. */
  contentUserId?: number;
  isFromMyActivity?: boolean;
};

export type CommunityWriteParams = From & {
  /** What a new post is about, as the pickers would have chosen it: fields of `selectionList`. */
  subject?: object;
  type?: Id;
  forumId?: Id;
  /** The list that reloads after sending: "CafeDetail" or "kavtip". */
  refreshPage?: string;
  /** The post that is edited. Its text is in the store, and gone after a reload. */
  editedType?: Id;
  editedId?: Id;
};

type PageKeys = Record<string, string | number | boolean>;

/** The car with the terms of its purchase, and its options, as the consultation's page names them. */
export type ConsultingConditions = { car: PageKeys; options: PageKeys };

/** The inputs of one lookup of a used car's price. */
export type MyCarPriceForm = {
  licensePlate: string;
  /** The registered company of a lease or company car; null for a private one. */
  userName: string | null;
  isPrivately: boolean;
  distance?: number | string;
};

/** Routes that show a screen. */
type Screens = {
  Splash: undefined;

  Recommend: From;
  BrandList: From;
  PriceRangeViewMore: From & { min: Id; buyType?: string };
  BodyTypeViewMore: From & { type?: string };
  IntegratedData: From;

  Search: From & { initIdx?: Id };
  NonElectricSearchResult: SearchResultParams;
  ElectricSearchResult: From;
  KeywordSearch: From;
  BrandPriceMain: BrandPriceRouteParams;
  /** The region is that of the electric prices which led there. */
  CarDetail: From & { id: Id; isGallery?: boolean | string; city?: string; division?: string };
  InterestedCar: From & { tabIndex?: Id };

  CarMatch: From & { firstCompareId: Id; secondCompareId: Id };
  ImageViewMore: { interiorImages: string[]; exteriorImages: string[] };
  /** Without an `initialIndex` there is no counter. */
  ImageSlider: { imageList: string[]; initialIndex?: number; title?: string };

  EstimateCalculator: From & { gradeId: Id; payType?: string };
  ConsultingLanding: { isFrom?: string };
  Consulting: From & {
    payType?: string;
    /** What the calculator held when its button was pressed. */
    conditions?: ConsultingConditions;
    url?: string;
  };
  EstimateList: From & {
    isGuest?: boolean | string;
    isJustComplete?: boolean | string;
  };

  Community: From & { tabType?: string; isBlock?: boolean; screenData?: object };
  CommunitySearch: From & { mode: number; id_forum?: number; types?: string };
  Notice: From & { forumId?: Id };
  CommunityDetail: CommunityDetailParams;
  CommentDetail: CommentDetailParams;
  RelatedPost: RelatedPostParams;
  CommunityWrite: CommunityWriteParams;
  ReviewImage: { title: string };
  BestShotWrite: From;

  CafeLanding: From;
  CafeDetail: From & { forumId: Id };
  CafeCreate: From & { mode: 'create' | 'edit' | 'closed' };
  CafeReport: { forumId: Id };
  MyCafe: From;

  MyPage: From & { tabIndex?: Id };
  MyActivity: From & { index?: number };
  Setting: From;
  AppPush: undefined;
  TOS: undefined;
  PrivacyPolicy: undefined;
  CommunityPolicy: undefined;
  /** The route's key names the text: see `openPolicy`. */
  Policy: undefined;

  /** `token` proves a sign-in that was made in a browser, once. */
  Login: LoginParams & { token?: string };
  EmailLogin: LoginParams;
  SignUpFirst: SignUpParams;
  SignUpSecond: SignUpParams;
  FindID: From;
  FindPassword: From & Pick<LoginParams, 'email'>;
  SubscribeGuide: {
    platform: string;
    email?: string;
    createdAt?: string;
    idUser: Id;
    kavrinEmail?: string | null;
  };
  GuestLogin: From;
  GuestSignUpFirst: SignUpParams;
  GuestSignUpSecond: SignUpParams;
  GuestFindPassword: From;
  ResetPassword: From;
  AccountModify: From;
  SocialConnectionSetting: From;

  MyPoint: From;
  PointStore: From;
  PointConfirmDone: undefined;
  PointGuide: From;
  Invite: From;
  /** `referral` is the invitation's code. */
  InvitedGuest: From & { referral?: string };
  Benefit: From & {
    eventId?: Id;
    eventRound?: Id;
    eventStatus?: Id;
    eventKey?: string;
    is_participate?: boolean | string;
  };
  BenefitResult: From & { eventId?: Id; eventKey?: string; title?: string; url?: string };
  BeforeResult: From;
  KavrinRun: From;

  CarPlateForm: From;
  MyCarPrice: From & { form?: MyCarPriceForm };

  Web: WebRouteParams;
  RecallViewMore: From & { contentId: Id };
  RewardViewMore: From;
  NonUsedAudi: From;
  NonUsedAudiModelList: { id: Id };
  NonUsedAudiSales: { modelId: Id; gradeId: Id };
  NonUsedAudiDetail: { id: Id };
  AutoCashback: From;
  AutoCashbackConsulting: LoginParams;
  AutoCashbackHana: From;
};

/** The screens of each nested stack. */
export type StackScreens = {
  Auth:
    'Login' | 'EmailLogin' | 'SignUpFirst' | 'SignUpSecond' | 'FindID' | 'FindPassword' | 'SubscribeGuide';
  Guest: 'Login' | 'GuestLogin' | 'GuestSignUpFirst' | 'GuestSignUpSecond' | 'GuestFindPassword';
  User: 'ResetPassword' | 'AccountModify' | 'SocialConnectionSetting' | 'EstimateList';
  Cafe: 'CafeCreate' | 'CafeDetail' | 'MyCafe' | 'CafeReport' | 'CommunitySearch';
  TabRecommend: 'Recommend' | 'BrandList' | 'PriceRangeViewMore' | 'BodyTypeViewMore' | 'IntegratedData';
  TabSearch: 'Search' | 'NonElectricSearchResult' | 'ElectricSearchResult';
  CommunityRefine: 'Community' | 'CafeLanding' | 'CommunitySearch' | 'Notice';
  TabMyPage: 'MyPage';
};

/** The stacks that have the screen. */
export type StackOf<Name extends ScreenName> = {
  [Stack in keyof StackScreens]: Name extends StackScreens[Stack] ? Stack : never;
}[keyof StackScreens];

type Stacks = { [Stack in keyof StackScreens]: Inside<Screens, StackScreens[Stack]> };

export type TabName = 'TabRecommend' | 'TabSearch' | 'CommunityRefine' | 'TabMyPage';

type AllRoutes = Screens & Stacks & { Main: Inside<Stacks, TabName> };

/** Every route with its parameters. A route that requires none may be opened without any. */
export type RouteParams = {
  [Name in keyof AllRoutes]:
    AllRoutes[Name] | (Record<never, never> extends AllRoutes[Name] ? undefined : never);
};

export type RouteName = keyof RouteParams;
export type ScreenName = keyof Screens;

/** What follows a route's name in a call. */
export type ParamsArgument<Name extends RouteName> = undefined extends RouteParams[Name]
  ? [params?: RouteParams[Name]]
  : [params: RouteParams[Name]];

/** A route with fitting parameters, to be spread into `navigate`. */
export type RouteTarget = { [Name in RouteName]: [name: Name, ...ParamsArgument<Name>] }[RouteName];

declare global {
  namespace ReactNavigation {
    // eslint-disable-next-line @typescript-eslint/no-empty-object-type -- It must be an interface to merge.
    interface RootParamList extends RouteParams {}
  }
}
