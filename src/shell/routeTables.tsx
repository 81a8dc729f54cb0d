import { useNavigation } from '@react-navigation/native';
import type { StackNavigationOptions } from '@react-navigation/stack';
import type { ComponentType } from 'react';
import { Platform } from 'react-native';

import { GuestLoginHeader } from '@/accounts/guest/GuestLoginHeader';
import { CommentDetailHeader } from '@/community/comments/CommentDetailHeader';
import { CommunityTopBar } from '@/community/landing/CommunityTopBar';
import { CarMatchHeader } from '@/compare/CarMatchHeader';
import { isWeb } from '@/core/config/platformFlags';
import { routeActions } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import type { RouteName, ScreenName, StackScreens } from '@/core/navigation/routeParams';
import { Colors } from '@/core/theme';
import { EstimateListHeader } from '@/estimate/box/EstimateListHeader';
import { RelatedPostHeader } from '@/home/relatedPosts/RelatedPostHeader';
import { RouletteLoadingScreen } from '@/points/roulette/RouletteLoadingScreen';
import { DarkHeader } from '@/ui/headers/DarkHeader';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { useGoBack } from '@/ui/headers/useGoBack';
import { lazyScreen } from '@/ui/screens/lazyScreen';

import { HomeScreen } from './homeScreen';
import { SplashScreen } from './splash/SplashScreen';
import { transparentModal } from './transparentModal';

export type RouteRow<Name extends RouteName = RouteName> = {
  name: Name;
  /** The navigator renders this header above the screen. Screens without it render their own header, or have none. */
  header?: () => React.ReactNode;
  options?: StackNavigationOptions;
  /** Returns an ID for the screen. If a screen with the same ID is open, "push" moves it to the top. */
  getId?: (route: { params: { id?: string } | undefined }) => string | undefined;
  /** True if the screen shows or edits the data of one member. It is closed when another member signs in. */
  isPersonal?: true;
};

const SignUpFirstScreen = lazyScreen(() => import('@/accounts/signup/SignUpFirstScreen'));
const SignUpSecondScreen = lazyScreen(() => import('@/accounts/signup/SignUpSecondScreen'));

/** All screens. The script of a screen is loaded when the screen is first opened. */
export const SCREENS: Readonly<Record<ScreenName, ComponentType>> = {
  [routes.SPLASH]: SplashScreen,
  [routes.RECOMMEND]: HomeScreen,
  [routes.INTEGRATED_DATA]: lazyScreen(() => import('@/home/IntegratedDataLanding')),
  [routes.BRAND_LIST]: lazyScreen(() => import('@/home/brands/BrandListContainer')),
  [routes.PRICE_RANGE_VIEW_MORE]: lazyScreen(() => import('@/home/popular/PriceRangeViewMoreScreen')),
  [routes.BODY_TYPE_VIEW_MORE]: lazyScreen(() => import('@/home/popular/BodyTypeViewMoreContainer')),
  [routes.MY_PAGE]: lazyScreen(() => import('@/home/myPage/MyPageTabContainer')),
  [routes.MY_ACTIVITY]: lazyScreen(() => import('@/home/activity/MyActivityScreen')),
  [routes.SETTING]: lazyScreen(() => import('@/home/settings/SettingScreen')),
  [routes.NOTIFICATION_SETTINGS]: lazyScreen(() => import('@/home/settings/PushSettingScreen')),
  [routes.TERM_OF_SERVICES]: lazyScreen(() => import('@/home/policies/TermsOfServiceScreen')),
  [routes.PRIVACY_POLICY]: lazyScreen(() => import('@/home/policies/PrivacyPolicyScreen')),
  [routes.COMMUNITY_POLICY]: lazyScreen(() => import('@/home/policies/CommunityPolicyScreen')),
  [routes.IMAGE_SLIDER]: lazyScreen(() => import('@/ui/pictures/ImageSliderScreen')),
  [routes.SEARCH]: lazyScreen(() => import('@/search/tab/SearchTabContainer')),
  [routes.KEYWORD_SEARCH]: lazyScreen(() => import('@/search/keyword/KeywordSearchScreen')),
  [routes.BRAND_PRICE_MAIN]: lazyScreen(() => import('@/search/brandPrice/BrandPriceMainScreen')),
  [routes.INTERESTED_CAR]: lazyScreen(() => import('@/search/interest/InterestedCarScreen')),
  [routes.NON_ELECTRIC_SEARCH_RESULT]: lazyScreen(
    () => import('@/search/conditions/results/NonElectricSearchResultScreen'),
  ),
  [routes.ELECTRIC_SEARCH_RESULT]: lazyScreen(
    () => import('@/search/conditions/results/ElectricSearchResultScreen'),
  ),
  [routes.CAR_DETAIL]: lazyScreen(() => import('@/search/detail/CarDetailWebScreen')),
  [routes.CAR_MATCH]: lazyScreen(() => import('@/compare/screen/CarMatchScreen')),
  [routes.IMAGE_VIEW_MORE]: lazyScreen(() => import('@/compare/photos/ImageViewMoreScreen')),
  [routes.COMMUNITY]: lazyScreen(() => import('@/community/landing/CommunityWebLanding')),
  [routes.COMMUNITY_SEARCH]: lazyScreen(() => import('@/community/search/CommunitySearchScreen')),
  [routes.NOTICE]: lazyScreen(() => import('@/community/notices/NoticeListScreen')),
  [routes.RELATED_POST]: lazyScreen(() => import('@/home/relatedPosts/RelatedPostScreen')),
  [routes.COMMUNITY_DETAIL]: lazyScreen(() => import('@/community/post/CommunityDetailScreen')),
  [routes.COMMENT_DETAIL]: lazyScreen(() => import('@/community/comments/CommentDetailScreen')),
  [routes.ESTIMATE_CALCULATOR]: lazyScreen(() => import('@/estimate/calculator/EstimateCalculatorScreen')),
  [routes.CONSULTING]: lazyScreen(() => import('@/estimate/consulting/ConsultingWebScreen')),
  [routes.CONSULTING_LANDING]: lazyScreen(() => import('@/estimate/consulting/ConsultingLandingScreen')),
  [routes.ESTIMATE_LIST]: lazyScreen(() => import('@/estimate/box/EstimateListScreen')),
  [routes.WEB]: lazyScreen(() => import('@/integrations/pages/WebScreen')),
  [routes.RECALL_VIEW_MORE]: lazyScreen(() => import('@/integrations/pages/RecallViewMoreScreen')),
  [routes.REWARD_VIEW_MORE]: lazyScreen(() => import('@/integrations/pages/RewardViewMoreScreen')),
  [routes.NON_USED_AUDI]: lazyScreen(() => import('@/integrations/pages/NonUsedAudiScreen')),
  [routes.NON_USED_AUDI_MODEL_LIST]: lazyScreen(
    () => import('@/integrations/pages/NonUsedAudiModelListScreen'),
  ),
  [routes.NON_USED_AUDI_SALES]: lazyScreen(() => import('@/integrations/pages/NonUsedAudiSalesScreen')),
  [routes.NON_USED_AUDI_DETAIL]: lazyScreen(() => import('@/integrations/pages/NonUsedAudiDetailScreen')),
  [routes.AUTO_CASHBACK]: lazyScreen(() => import('@/integrations/pages/AutoCashbackScreen')),
  [routes.AUTO_CASHBACK_CONSULTING]: lazyScreen(
    () => import('@/integrations/pages/AutoCashbackConsultingScreen'),
  ),
  [routes.AUTO_CASHBACK_HANA]: lazyScreen(() => import('@/integrations/pages/AutoCashbackHanaScreen')),
  [routes.COMMUNITY_WRITE]: lazyScreen(() => import('@/community-write/screen/CommunityWriteScreen')),
  [routes.REVIEW_IMAGE]: lazyScreen(() => import('@/community-write/photos/ReviewImageScreen')),
  [routes.BEST_SHOT_WRITE]: lazyScreen(() => import('@/community-write/bestShot/BestShotWriteScreen')),
  [routes.CAR_PLATE_FORM]: lazyScreen(() => import('@/my-car-price/form/CarPlateFormScreen')),
  [routes.MY_CAR_PRICE]: lazyScreen(() => import('@/my-car-price/result/MyCarPriceScreen')),
  [routes.MY_POINT]: lazyScreen(() => import('@/points/wallet/MyPointScreen')),
  [routes.POINT_STORE]: lazyScreen(() => import('@/points/store/PointStoreScreen')),
  [routes.POINT_CONFIRM_DONE]: lazyScreen(() => import('@/points/store/PointConfirmDoneScreen')),
  [routes.POINT_GUIDE]: lazyScreen(() => import('@/points/guide/PointGuideScreen')),
  [routes.INVITE]: lazyScreen(() => import('@/points/invite/InviteScreen')),
  [routes.INVITED_GUEST]: lazyScreen(() => import('@/points/invite/InvitedGuestScreen')),
  [routes.BENEFIT]: lazyScreen(() => import('@/points/draws/BenefitScreen')),
  [routes.BENEFIT_RESULT]: lazyScreen(() => import('@/points/draws/BenefitResultScreen')),
  [routes.BEFORE_RESULT]: lazyScreen(() => import('@/points/draws/BeforeResultScreen')),
  [routes.KAVRIN_RUN]: lazyScreen(() => import('@/points/roulette/KavrinRunScreen'), {
    cover: <RouletteLoadingScreen />,
  }),
  [routes.FIND_ID]: lazyScreen(() => import('@/accounts/recovery/FindIDScreen')),
  [routes.FIND_PASSWORD]: lazyScreen(() => import('@/accounts/recovery/FindPasswordScreen')),
  [routes.GUEST_FIND_PASSWORD]: lazyScreen(() => import('@/accounts/recovery/FindPasswordScreen')),
  [routes.GUEST_LOGIN]: lazyScreen(() => import('@/accounts/guest/GuestLoginScreen')),
  [routes.ACCOUNT_MODIFY]: lazyScreen(() => import('@/accounts/edit/AccountModifyScreen')),
  [routes.RESET_PASSWORD]: lazyScreen(() => import('@/accounts/edit/ResetPasswordScreen')),
  [routes.LOGIN]: lazyScreen(() => import('@/accounts/login/LoginScreen')),
  [routes.EMAIL_LOGIN]: lazyScreen(() => import('@/accounts/login/EmailLoginScreen')),
  [routes.SUBSCRIBE_GUIDE]: lazyScreen(() => import('@/accounts/social/SubscribeGuideScreen')),
  [routes.SOCIAL_CONNECTION_SETTING]: lazyScreen(
    () => import('@/accounts/social/SocialConnectionSettingScreen'),
  ),
  [routes.SIGN_UP_FIRST]: SignUpFirstScreen,
  [routes.SIGN_UP_SECOND]: SignUpSecondScreen,
  [routes.GUEST_SIGN_UP_FIRST]: SignUpFirstScreen,
  [routes.GUEST_SIGN_UP_SECOND]: SignUpSecondScreen,
  [routes.POLICY]: lazyScreen(() => import('@/home/policies/PolicyScreen')),
  [routes.CAFE_LANDING]: lazyScreen(() => import('@/cafe/landing/CafeLandingScreen')),
  [routes.CAFE_DETAIL]: lazyScreen(() => import('@/cafe/page/CafeDetailScreen')),
  [routes.CAFE_CREATE]: lazyScreen(() => import('@/cafe/form/CafeCreateScreen')),
  [routes.CAFE_REPORT]: lazyScreen(() => import('@/cafe/CafeReportScreen')),
  [routes.MY_CAFE]: lazyScreen(() => import('@/cafe/MyCafeScreen')),
};

/** Creates the common header with a title. */
const createHeader = (title: string, isBorderBottom = false) =>
  function TitledHeader() {
    return <ScreenHeader title={title} isBorderBottom={isBorderBottom} />;
  };

/** Creates the header for a list that opens above the home. Its arrow leads back to the home. */
const createHomeListHeader = (title: string) =>
  function HomeListHeader() {
    const navigation = useNavigation();
    const goBack = useGoBack();
    function goBackToHome(): void {
      // On the website, the list can be the only screen of its tab. If the user has come from another tab,
      // `goBack` would return to that tab instead of the home.
      const isAlone = navigation.getState()?.index === 0;
      const tabHistory = navigation.getParent()?.getState()?.history;
      const hasVisitedOtherTab = (tabHistory?.length ?? 0) > 1;
      if (isWeb && isAlone && hasVisitedOtherTab) navigation.dispatch(routeActions.popTo(routes.RECOMMEND));
      else goBack();
    }
    return <ScreenHeader title={title} handleLeftClick={goBackToHome} />;
  };

const BORDER = true;
const noSwipeBack: StackNavigationOptions = { gestureEnabled: false };

/** Routes of the root stack. `Main`, `Auth`, `Guest`, `User` and `Cafe` are navigators with routes of their own. */
export const ROOT_ROUTES: readonly RouteRow<Exclude<RouteName, StackScreens[keyof StackScreens]>>[] = [
  { name: routes.SPLASH },
  { name: routes.MAIN, options: noSwipeBack },
  { name: routes.AUTH },
  { name: routes.CAR_MATCH, header: () => <CarMatchHeader /> },
  { name: routes.GUEST },
  { name: routes.USER, isPersonal: true },
  { name: routes.CAFE },
  { name: routes.MY_POINT },
  { name: routes.POINT_STORE, header: createHeader('') },
  { name: routes.POINT_CONFIRM_DONE, header: createHeader(''), isPersonal: true },
  { name: routes.POINT_GUIDE, header: createHeader('포인트 적립 안내') },
  { name: routes.INVITE, header: createHeader('초대하기') },
  { name: routes.INVITED_GUEST },
  { name: routes.POLICY },
  { name: routes.COMMUNITY_WRITE, options: noSwipeBack, isPersonal: true },
  {
    name: routes.COMMUNITY_DETAIL,
    options: { cardStyle: { backgroundColor: Colors.base.white }, animationTypeForReplace: 'pop' },
    getId: ({ params }) => params?.id,
  },
  { name: routes.REVIEW_IMAGE, isPersonal: true },
  { name: routes.BRAND_PRICE_MAIN },
  { name: routes.IMAGE_SLIDER },
  { name: routes.IMAGE_VIEW_MORE, header: () => <DarkHeader title="이미지" />, options: noSwipeBack },
  { name: routes.COMMENT_DETAIL, header: () => <CommentDetailHeader /> },
  { name: routes.RECALL_VIEW_MORE, header: createHeader('리콜 상세 정보', BORDER) },
  { name: routes.REWARD_VIEW_MORE, header: createHeader('주간 활동 리워드', BORDER) },
  { name: routes.BEST_SHOT_WRITE, options: noSwipeBack, isPersonal: true },
  { name: routes.CAR_DETAIL, options: noSwipeBack },
  { name: routes.CONSULTING, options: transparentModal, isPersonal: true },
  { name: routes.CONSULTING_LANDING, header: createHeader('') },
  { name: routes.WEB, options: noSwipeBack, isPersonal: true },
  { name: routes.ESTIMATE_CALCULATOR, header: createHeader('견적 계산기', BORDER) },
  { name: routes.INTERESTED_CAR, header: createHeader('관심 차량') },
  { name: routes.RELATED_POST, header: () => <RelatedPostHeader /> },
  { name: routes.KEYWORD_SEARCH },
  { name: routes.MY_ACTIVITY, header: createHeader('MY 활동') },
  { name: routes.SETTING, header: createHeader('설정', BORDER) },
  { name: routes.NOTIFICATION_SETTINGS, header: createHeader('알림 설정', BORDER) },
  { name: routes.TERM_OF_SERVICES },
  { name: routes.PRIVACY_POLICY },
  { name: routes.COMMUNITY_POLICY },
  { name: routes.BENEFIT },
  { name: routes.BENEFIT_RESULT },
  { name: routes.BEFORE_RESULT },
  { name: routes.CAR_PLATE_FORM, header: createHeader('내 차 시세') },
  { name: routes.MY_CAR_PRICE, isPersonal: true },
  { name: routes.NON_USED_AUDI },
  // The ID is always the same, so the roulette is never open twice. If it is open, "push" moves it to the top.
  { name: routes.KAVRIN_RUN, getId: () => routes.KAVRIN_RUN },
  { name: routes.NON_USED_AUDI_MODEL_LIST },
  { name: routes.NON_USED_AUDI_SALES },
  { name: routes.NON_USED_AUDI_DETAIL },
  { name: routes.AUTO_CASHBACK, header: createHeader('오토캐시백') },
  { name: routes.AUTO_CASHBACK_CONSULTING, header: createHeader('오토캐시백'), isPersonal: true },
  { name: routes.AUTO_CASHBACK_HANA, header: createHeader('하나카드 오토카드할부 안내') },
];

/** The search for posts. The community's tab has it for all posts, and the cafe's stack for the posts of one cafe. */
const POST_SEARCH: RouteRow<'CommunitySearch'> = {
  name: routes.COMMUNITY_SEARCH,
  options: { gestureEnabled: Platform.OS === 'android' },
};

/**
 * The routes of the nested stacks, by the name of the tab or root route. The first route of a stack is the initial one.
 */
export const NESTED_ROUTES: {
  readonly [Stack in keyof StackScreens]: readonly RouteRow<StackScreens[Stack]>[];
} = {
  [routes.AUTH]: [
    { name: routes.LOGIN },
    { name: routes.EMAIL_LOGIN, header: createHeader('') },
    { name: routes.SIGN_UP_FIRST, header: createHeader('회원가입') },
    { name: routes.SIGN_UP_SECOND, header: createHeader('회원가입') },
    { name: routes.FIND_ID, header: createHeader('') },
    { name: routes.FIND_PASSWORD, header: createHeader('') },
    { name: routes.SUBSCRIBE_GUIDE, header: createHeader('') },
  ],
  [routes.GUEST]: [
    { name: routes.LOGIN, header: createHeader('') },
    { name: routes.GUEST_LOGIN, header: () => <GuestLoginHeader /> },
    { name: routes.GUEST_SIGN_UP_FIRST, header: createHeader('회원가입') },
    { name: routes.GUEST_SIGN_UP_SECOND, header: createHeader('회원가입') },
    { name: routes.GUEST_FIND_PASSWORD, header: createHeader('비회원 비밀번호 찾기') },
  ],
  [routes.USER]: [
    { name: routes.RESET_PASSWORD, header: createHeader('비밀번호 변경') },
    { name: routes.ACCOUNT_MODIFY, header: createHeader('회원 정보 수정') },
    { name: routes.SOCIAL_CONNECTION_SETTING, header: createHeader('소셜로그인 연결 정보') },
    { name: routes.ESTIMATE_LIST, header: () => <EstimateListHeader /> },
  ],
  [routes.CAFE]: [
    { name: routes.CAFE_CREATE, isPersonal: true },
    { name: routes.CAFE_DETAIL },
    { name: routes.MY_CAFE },
    { name: routes.CAFE_REPORT, isPersonal: true },
    POST_SEARCH,
  ],
  [routes.TAB_RECOMMEND]: [
    { name: routes.RECOMMEND },
    { name: routes.BRAND_LIST, header: createHomeListHeader('') },
    { name: routes.PRICE_RANGE_VIEW_MORE, header: createHomeListHeader('가격대별 인기 차량') },
    { name: routes.BODY_TYPE_VIEW_MORE, header: createHomeListHeader('바디타입별 인기 차량') },
    { name: routes.INTEGRATED_DATA, header: createHomeListHeader('') },
  ],
  [routes.TAB_SEARCH]: [
    { name: routes.SEARCH },
    { name: routes.NON_ELECTRIC_SEARCH_RESULT, header: createHeader('차량 검색 결과') },
    { name: routes.ELECTRIC_SEARCH_RESULT, header: createHeader('차량 검색 결과') },
  ],
  [routes.TAB_COMMUNITY]: [
    { name: routes.COMMUNITY, header: () => <CommunityTopBar /> },
    { name: routes.CAFE_LANDING, header: () => <CommunityTopBar isCafe /> },
    POST_SEARCH,
    { name: routes.NOTICE },
  ],
  [routes.TAB_MY_PAGE]: [{ name: routes.MY_PAGE }],
};
