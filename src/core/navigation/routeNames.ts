/*
 * Gives each route a constant, and maps routes to the names that analytics events use.
 * `getActiveRouteName` goes down to the deepest focused route and looks up its name in
 * `SCREEN_NAME`, so the entry of an outer route such as `Main` counts only while that route has no
 * nested state. The type of `SCREEN_NAME` demands an entry for every `RouteName`, even if it is
 * undefined, so a forgotten route fails the type check. It also accepts any other string, because
 * names can come from outside the app.
 */
import type { RouteName } from './routeParams';

// The names of all routes. Links, pushes and hosted pages use them, too, so they can't be changed.
export const MAIN = 'Main';
export const SPLASH = 'Splash';
/**
 * `openNamedRoute` compares a name with the four tab names and opens a match inside `Main` through
 * `openTab`. A new tab must also be added to the list `TABS` there, or it is treated as an
 * ordinary screen.
 */
export const TAB_RECOMMEND = 'TabRecommend';
export const TAB_SEARCH = 'TabSearch';
/**
 * The value differs from the constant's name. A link with `CommunityRefine` opens the tab, while
 * `Community` is a separate route that `openNamedRoute` passes to plain navigation. Both report
 * `community_landing`.
 */
export const TAB_COMMUNITY = 'CommunityRefine';
/**
 * `navigateToLogin` opens this tab before the email login if the user comes from a sign-up.
 * `MyPage` is another route, with the same analytics name.
 */
export const TAB_MY_PAGE = 'TabMyPage';
/**
 * Reports `home`, as do `Main` and `TabRecommend`, so analytics events can't tell these three
 * apart by name.
 */
export const RECOMMEND = 'Recommend';
export const BRAND_LIST = 'BrandList';
export const PRICE_RANGE_VIEW_MORE = 'PriceRangeViewMore';
export const BODY_TYPE_VIEW_MORE = 'BodyTypeViewMore';
export const INTERESTED_CAR = 'InterestedCar';
export const RELATED_POST = 'RelatedPost';
export const INTEGRATED_DATA = 'IntegratedData';
export const SEARCH = 'Search';
export const NON_ELECTRIC_SEARCH_RESULT = 'NonElectricSearchResult';
export const ELECTRIC_SEARCH_RESULT = 'ElectricSearchResult';
export const KEYWORD_SEARCH = 'KeywordSearch';
export const BRAND_PRICE_MAIN = 'BrandPriceMain';
export const CAR_DETAIL = 'CarDetail';
/**
 * Shares the analytics name `vs_result` with `ImageViewMore`.
 */
export const CAR_MATCH = 'CarMatch';
export const COMMUNITY = 'Community';
export const COMMUNITY_SEARCH = 'CommunitySearch';
export const COMMENT_DETAIL = 'CommentDetail';
export const COMMUNITY_DETAIL = 'CommunityDetail';
/**
 * Open this route and `BestShotWrite` through `openEditor` or `openNamedRoute`. A direct
 * `navigate` skips the step that closes an editor that is already open.
 */
export const COMMUNITY_WRITE = 'CommunityWrite';
export const IMAGE_SLIDER = 'ImageSlider';
export const IMAGE_VIEW_MORE = 'ImageViewMore';
/**
 * Reports `community_write`, the same name as the post editor.
 */
export const REVIEW_IMAGE = 'ReviewImage';
export const GUEST = 'Guest';
export const GUEST_LOGIN = 'GuestLogin';
/**
 * The two guest sign-up steps and the two normal ones all report `signup`, so the name alone
 * doesn't show the step or the kind of user.
 */
export const GUEST_SIGN_UP_FIRST = 'GuestSignUpFirst';
export const GUEST_SIGN_UP_SECOND = 'GuestSignUpSecond';
export const GUEST_FIND_PASSWORD = 'GuestFindPassword';
export const USER = 'User';
export const RESET_PASSWORD = 'ResetPassword';
export const ACCOUNT_MODIFY = 'AccountModify';
export const ESTIMATE_LIST = 'EstimateList';
export const SOCIAL_CONNECTION_SETTING = 'SocialConnectionSetting';
export const MY_PAGE = 'MyPage';
/**
 * Contains the login screens. To open one, navigate to `Auth` and name the inner screen, as in `{
 * screen: 'Login', params }`.
 */
export const AUTH = 'Auth';
/**
 * Use `openPolicy` for this route. The key of the route selects the text, and `navigate` can't set
 * a key. `openPolicy` also removes a policy screen that is already open, so there is one at most
 * after it.
 */
export const POLICY = 'Policy';
export const REWARD_VIEW_MORE = 'RewardViewMore';
export const PRIVACY_POLICY = 'PrivacyPolicy';
export const RECALL_VIEW_MORE = 'RecallViewMore';
export const SETTING = 'Setting';
/**
 * The value, not the constant, is what links and pushes contain. The constant can be renamed
 * freely, but `AppPush` has to stay, and so does `TOS` below.
 */
export const NOTIFICATION_SETTINGS = 'AppPush';
export const TERM_OF_SERVICES = 'TOS';
export const MY_ACTIVITY = 'MyActivity';
export const MY_POINT = 'MyPoint';
export const POINT_STORE = 'PointStore';
export const POINT_CONFIRM_DONE = 'PointConfirmDone';
export const POINT_GUIDE = 'PointGuide';
export const INVITE = 'Invite';
export const INVITED_GUEST = 'InvitedGuest';
export const LOGIN = 'Login';
/**
 * Has no analytics name. If this is the deepest screen when the back key is pressed and nothing is
 * left to go back to, `canExit` receives undefined.
 */
export const EMAIL_LOGIN = 'EmailLogin';
export const SIGN_UP_FIRST = 'SignUpFirst';
export const SIGN_UP_SECOND = 'SignUpSecond';
export const FIND_ID = 'FindID';
export const FIND_PASSWORD = 'FindPassword';
export const SUBSCRIBE_GUIDE = 'SubscribeGuide';
export const CONSULTING = 'Consulting';
export const CONSULTING_LANDING = 'ConsultingLanding';
export const ESTIMATE_CALCULATOR = 'EstimateCalculator';
export const WEB = 'Web';
/**
 * Analytics events say `forum` where the routes say `Cafe`. This route and `CafeDetail` even share
 * the plain name `forum`.
 */
export const CAFE = 'Cafe';
export const CAFE_LANDING = 'CafeLanding';
export const CAFE_CREATE = 'CafeCreate';
export const CAFE_DETAIL = 'CafeDetail';
export const CAFE_REPORT = 'CafeReport';
export const NOTICE = 'Notice';
export const MY_CAFE = 'MyCafe';
export const COMMUNITY_POLICY = 'CommunityPolicy';
export const BENEFIT = 'Benefit';
export const BENEFIT_RESULT = 'BenefitResult';
export const BEFORE_RESULT = 'BeforeResult';
export const CAR_PLATE_FORM = 'CarPlateForm';
export const MY_CAR_PRICE = 'MyCarPrice';
/**
 * The second editor route. `isEditorName` compares with both constants, so a third editor would
 * have to be added there as well.
 */
export const BEST_SHOT_WRITE = 'BestShotWrite';
export const KAVRIN_RUN = 'KavrinRun';
export const NON_USED_AUDI = 'NonUsedAudi';
export const NON_USED_AUDI_MODEL_LIST = 'NonUsedAudiModelList';
export const NON_USED_AUDI_SALES = 'NonUsedAudiSales';
export const NON_USED_AUDI_DETAIL = 'NonUsedAudiDetail';
export const AUTO_CASHBACK = 'AutoCashback';
export const AUTO_CASHBACK_CONSULTING = 'AutoCashbackConsulting';
export const AUTO_CASHBACK_HANA = 'AutoCashbackHana';

// No navigator has a screen for these names. If the app navigates to them, nothing happens.
export const BRAND_SEARCH = 'BrandSearch';
export const CONDITIONAL_SEARCH = 'ConditionalSearch';
export const VS_SEARCH = 'VsSearch';
/**
 * This name and `SocialLogin` have no entry in `SCREEN_NAME`. A lookup returns undefined, just as
 * for the routes that are listed there with undefined.
 */
export const OWNER_REVIEW_VIEW_MORE = 'OwnerReviewViewMore';
export const SOCIAL_LOGIN = 'SocialLogin';
export const NON_USED_AUDI_CONSULTING = 'NonUsedAudiConsulting';

/** The names of the screens in analytics events. Some screens have none. */
export const SCREEN_NAME: Readonly<
  Record<RouteName, string | undefined> & Record<string, string | undefined>
> = {
  [MAIN]: 'home',
  [SPLASH]: 'splash',
  [TAB_RECOMMEND]: 'home',
  [TAB_SEARCH]: 'search',
  [TAB_COMMUNITY]: 'community_landing',
  [TAB_MY_PAGE]: 'mypage',
  [RECOMMEND]: 'home',
  [PRICE_RANGE_VIEW_MORE]: 'byprice_car',
  [BODY_TYPE_VIEW_MORE]: 'bodytype_car',
  [INTERESTED_CAR]: 'interest_car',
  [RELATED_POST]: 'interest_car_community',
  [INTEGRATED_DATA]: 'integrated_data',
  [SEARCH]: 'search',
  [NON_ELECTRIC_SEARCH_RESULT]: 'condition_result',
  [ELECTRIC_SEARCH_RESULT]: 'condition_resultc',
  [KEYWORD_SEARCH]: 'keyword_search',
  [BRAND_PRICE_MAIN]: 'brand_detail',
  [CAR_DETAIL]: 'car_detail',
  [CAR_MATCH]: 'vs_result',
  [COMMUNITY]: 'community_landing',
  [COMMENT_DETAIL]: 'comment_detail',
  [COMMUNITY_DETAIL]: 'community_detail',
  [COMMUNITY_WRITE]: 'community_write',
  [IMAGE_SLIDER]: 'image_slider',
  [IMAGE_VIEW_MORE]: 'vs_result',
  [REVIEW_IMAGE]: 'community_write',
  [GUEST]: 'guest',
  [GUEST_LOGIN]: 'login_guest',
  [GUEST_SIGN_UP_FIRST]: 'signup',
  [GUEST_SIGN_UP_SECOND]: 'signup',
  [GUEST_FIND_PASSWORD]: 'find_password',
  [USER]: 'user',
  [RESET_PASSWORD]: 'reset_password',
  [ACCOUNT_MODIFY]: 'edit_account',
  [ESTIMATE_LIST]: 'mypage_estimate',
  [MY_PAGE]: 'mypage',
  [AUTH]: 'auth',
  [POLICY]: 'policy',
  [REWARD_VIEW_MORE]: 'reward',
  [PRIVACY_POLICY]: 'privacy_policy',
  [RECALL_VIEW_MORE]: 'recall_detail',
  [SETTING]: 'setting',
  [NOTIFICATION_SETTINGS]: 'notification',
  [TERM_OF_SERVICES]: 'term_of_service',
  [MY_ACTIVITY]: 'myactivity',
  [MY_POINT]: 'my_point',
  [POINT_STORE]: 'point_store',
  [POINT_GUIDE]: 'point_guide',
  [LOGIN]: 'login_user',
  [SIGN_UP_FIRST]: 'signup',
  [SIGN_UP_SECOND]: 'signup',
  [FIND_ID]: 'find_id',
  [FIND_PASSWORD]: 'find_password',
  [CONSULTING]: 'consulting',
  [CONSULTING_LANDING]: 'consulting_landing',
  [ESTIMATE_CALCULATOR]: 'estimate',
  [WEB]: 'web',
  [CAFE]: 'forum',
  [CAFE_LANDING]: 'forum_landing',
  [CAFE_CREATE]: 'create_forum',
  [CAFE_DETAIL]: 'forum',
  [CAFE_REPORT]: 'forum_report',
  [NOTICE]: 'kavrin_notice',
  [MY_CAFE]: 'bookmark_forum',
  [COMMUNITY_POLICY]: 'community_policy',
  [BENEFIT]: 'benefit',
  [BENEFIT_RESULT]: 'benefit_result',
  [BEFORE_RESULT]: 'result_history',
  [CAR_PLATE_FORM]: 'car_plate_form',
  [MY_CAR_PRICE]: 'my_car_price',
  [BEST_SHOT_WRITE]: 'best_shot_write',
  [KAVRIN_RUN]: 'kavrin_run',
  [NON_USED_AUDI]: 'non_used_audi',
  [NON_USED_AUDI_MODEL_LIST]: 'non_used_audi_model_list',
  [NON_USED_AUDI_SALES]: 'non_used_audi_sales',
  [NON_USED_AUDI_DETAIL]: 'non_used_audi_detail',
  [AUTO_CASHBACK]: 'auto_cashback',
  [AUTO_CASHBACK_CONSULTING]: 'auto_cashback_consulting',
  [AUTO_CASHBACK_HANA]: 'auto_cashback_hana',
  [BRAND_SEARCH]: 'brand_search',
  [CONDITIONAL_SEARCH]: 'condition_search',
  [VS_SEARCH]: 'vs_search',
  [NON_USED_AUDI_CONSULTING]: 'non_used_audi_consulting',
  [BRAND_LIST]: undefined,
  [COMMUNITY_SEARCH]: undefined,
  [EMAIL_LOGIN]: undefined,
  [SUBSCRIBE_GUIDE]: undefined,
  [SOCIAL_CONNECTION_SETTING]: undefined,
  [POINT_CONFIRM_DONE]: undefined,
  [INVITE]: undefined,
  [INVITED_GUEST]: undefined,
};
