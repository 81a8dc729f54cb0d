// The paths of the two API servers. Those that begin with "api/" belong to the newer one. The others belong to the main
// server, and each request puts one of these versions in front: "v7/app/auth/login".

export const V7 = 'v7';
/**
 * The version plays no part in the choice of the token, because the texts in `NEED_AUTH_API` are
 * looked for in the whole URL. "v7/community/11/5" and "v7.1/community/11/5" both contain
 * "community", so both get it.
 */
export const V7_1 = 'v7.1';
export const V7_2 = 'v7.2';

export const LOGIN = 'app/auth/login';
export const SOCIAL_LOGIN = 'api/auth/login';
export const SSO_NONCE = 'api/auth/sso/nonce';
export const SSO_APPLE = 'api/auth/sso/apple';
export const SSO_APPLE_APP = 'api/auth/sso/apple/app';
export const KAKAO_LOGIN = 'api/auth/sso/kakao/kavrin/login';
/**
 * The list has the two longer paths that begin with this one, `SSO_SYNC_STATE` and
 * `SSO_SYNC_ACCOUNT`, but not this one. A URL that ends here contains neither of them, so it
 * doesn't count as a member's request.
 */
export const SSO_SYNC = 'api/auth/sso/sync';
export const SSO_UNLINK = 'api/auth/sso/unlink';
export const SSO_SYNC_STATE = 'api/auth/sso/sync/state';
export const SSO_SYNC_ACCOUNT = 'api/auth/sso/sync/account';
export const LOGOUT = 'app/auth/logout';
export const GUEST_LOGIN = 'app/auth/login/guest';
export const CHECK_GUEST = 'app/auth/guest/account';
export const CHECK_DUPLICATE_USER = 'app/auth/check-duplicate';
export const REQUEST_AUTH_NUMBER = 'app/auth/phone/code';
export const REQUEST_AUTHENTICATE = 'app/auth/phone/verification';
export const SIGN_UP = 'app/auth/sign-up';
export const CERTIFICATION = 'auth/certification';
/**
 * Neither this path nor `GUEST_CAR_RECENT_VIEW` contains a text of the list. "guest/car/interest"
 * differs from the listed "user/car/interest" in its first word, and that is enough to keep the
 * two apart.
 */
export const GUEST_CAR_INTEREST = 'guest/car/interest';
export const GUEST_CAR_RECENT_VIEW = 'guest/car/recent-view';
export const USER_INFO = 'app/user/info';
/**
 * This text is also a part of "app/user/info". As an entry of `NEED_AUTH_API` it therefore covers
 * every path that begins with that, including the ones for guests, for finding an email address
 * and for the push settings. A new path below "app/user/info" needs no entry of its own.
 */
export const USER_AUTH_INFO = 'user/info';
export const GUEST_USER_INFO = 'app/user/info/guest';
export const FIND_PASSWORD = 'app/auth/reset/password';
export const USER_FIND_EMAIL = 'app/user/info/find/email';
export const USER_VERIFY_EMAIL = 'app/user/info/find/password/verify-email';
export const USER_VERIFY_PASSWORD = 'app/user/info/verify/password';
export const USER_MODIFY_PASSWORD = 'app/user/info/modify/password';
export const USER_PROFILE_INFO = 'app/user/info/profile';
export const USER_FCM_TOKEN = 'app/user/info/fcm/token';
export const USER_MARKETING_AGREE = 'app/user/info/marketing/agree';
export const USER_COMMUNITY_NOTI_INFO = 'notification/community';
export const USER_NEWS_NOTI_INFO = 'notification/news';
export const MY_PAGE_POST_READ_CHECK = 'notification/community/read';
export const MY_PAGE_NEWS_READ_CHECK = 'notification/news/read';
export const USER_CAR_VIEW_GRADE = 'user/car/view/grade';
export const USER_CAR_BOOKMARK = 'user/car/bookmark';
export const USER_CAR_INTEREST = 'user/car/interest';
export const USER_NOTIFICATION = 'api/user/alarm/agree';
/**
 * The same text as `USER_NOTIFICATION`, so a URL can't tell the two apart, and the entry for the
 * one in `NEED_AUTH_API` holds for the other as well.
 */
export const GUEST_NOTIFICATION = 'api/user/alarm/agree';
export const USER_BLOCK = 'user/block';
/**
 * As an entry of `NEED_AUTH_API`, this short text would also match "car/brand" and
 * "brand/center/list". The list has the longer `BRAND_RECENTLY_VIEW` instead, which leaves those
 * two without the member's token.
 */
export const BRAND = 'brand';
export const BRAND_RECENTLY_VIEW = 'brand/recently-view';
export const BRAND_ELECTRIC_PRICE_LIST = 'brand/electric/price-list';
export const CAR_BRAND = 'car/brand';
export const CAR_MODEL = 'car/model';
export const CAR_MODEL_YEAR = 'car/model/year';
export const CAR_GRADE = 'car/grade';
export const CAR_GRADE_REVIEW = 'car/grade/review';
export const CAR_GRADE_INFO = 'car/grade/info';
export const CAR_RECENTLY_CREATED = 'car/recently-created-model';
export const CAR_REGISTER_TAX = 'car/register-tax';
export const CAR_COMPARE_CAR_ALL = 'car/compare/car-all';
export const CAR_COMPARE_CAR_INFO = 'car/compare/car-info';
export const CAR_COMPARE_MAINTENANCE_FEE = 'car/compare/maintenance-fee';
export const CAR_COMPARE_MEASURE = 'car/compare/measure';
export const CAR_COMPARE_SUMMARY = 'car/compare/summary';
export const POPULAR_PRICE_RANGE_LIST = 'car/popular-rank/price';
export const POPULAR_BRAND_LIST = 'car/popular-rank/brand';
export const POPULAR_EV_BRAND_LIST = 'car/popular-rank/electric';
/**
 * Listed in `NEED_AUTH_API`, while `CAR_GRADE` is not. So "v7/car/grade/push/123" gets the
 * member's token, and "v7/car/grade/123" doesn't.
 */
export const CAR_GRADE_PUSH = 'car/grade/push';
export const SIMILAR_CARS = 'recommend';
/**
 * One of the widest entries of `NEED_AUTH_API`. It matches wherever the word stands in the URL, so
 * it covers "community/search" as well as "notification/community/read" and
 * "links/share/community". Any new path with this word in it gets the member's token too, even if
 * nobody adds it to the list.
 */
export const COMMUNITY = 'community';
export const UTIL_LINK_PARSE = 'util/link/parse';
export const COMMUNITY_POINT_INFO = 'community/point_info';
/**
 * Begins with the listed `GET_ESTIMATE_LIST`, so it counts as a member's path as well.
 */
export const GET_GUEST_ESTIMATE_LIST = 'user/car/request/guest';
export const GET_ESTIMATE_LIST = 'user/car/request';
export const GET_ESTIMATE = 'estimate/aggregation/requests';
export const CONSULT_CASHBACK_INSTALLMENT = 'consult/cashback/installment';
export const CONSULT_CASHBACK_PREPAYED = 'consult/cashback/prepayed';
export const CONSULT_STATUS = 'consult/cashback/status';
export const BRAND_CENTER_LIST = 'brand/center/list';
export const CAR_SEARCH_ELECTRIC_GRANTS_AREA = 'car/search/electric/grants-area';
export const CAR_SEARCH_NORMAL = 'car/search/normal';
export const CAR_SEARCH_ELECTRIC = 'car/search/electric';
export const CAR_SEARCH_PARAMS = 'car/search/params';
/**
 * Not listed, but the query of a URL is searched too: "v7.1/car?keyword=forums" contains `FORUMS`,
 * and so gets the member's token because of what was searched for.
 */
export const CAR = 'car';
export const POPULAR_RANK_PREVIEW = 'car/popular-rank/price/preview';
export const BODY_TYPE_PREVIEW = 'car/popular-rank/body-style/preview';
export const CAR_POPULAR_RANK_BODY_STYLE = 'car/popular-rank/body-style';
export const RECOMMEND_COMMUNITY = 'community';
export const COMMUNITY_HOME_REVIEW = 'community/home/review';
export const COMMUNITY_HOME_HOT = 'community/home/hot';
export const CAR_NEW_RELEASE = 'car/new-release';
export const KAVRIN_NEWS = 'api/article/kavrin-news/best-summaries';
export const BUY_REQUEST_CHAT_NOTI_INFO = 'notification/common/check';
export const USER_CONTENTS = 'user/contents';
export const USER_COMMENTS = 'user/comments';
export const USER_LIKES = 'user/likes';
export const HAS_FORUM = 'forums/check/active';
export const BOARD_LIST = 'board/list';
export const EXTERNAL_PUSH_NEWS = 'external/push-news';
export const BANNER_INFO = 'banner/info';
export const PUSH_SETTINGS = 'app/user/info/settings';
/**
 * Unlike `PUSH_SETTINGS`, this path lies outside "app/user/info", and no entry of the list matches
 * it.
 */
export const USER_ACTIVE = 'app/user/active';
export const NOTIFICATION_FCM_OPEN = 'notification/fcm/open';
export const APP_VERSION_INFO = 'app/version';
export const BOOKMARK_FEED_LIST = 'community/feeds';
export const HOT_COMMUNITY_LIST = 'community/hot';
export const TOPIC_CONTENT_LIST = 'community/contents';
export const COMMUNITY_SEARCH = 'community/search';
/**
 * As an entry of `NEED_AUTH_API` this already covers the longer paths that begin with "forums", so
 * their own entries change nothing while it is there. Without it, `FORUMS_SEARCH` and others that
 * have no entry would lose the member's token.
 */
export const FORUMS = 'forums';
export const FORUMS_TOPICS = 'community/topics';
export const FORUMS_CHECK_TITLE = 'forums/check/title';
export const FORUMS_THUMBNAIL = 'forums/thumbnail';
export const FORUMS_TOPIC_DETAIL = 'forums/topics/contents';
export const FORUMS_SEARCH = 'forums/search';
export const BOOKMARKED_FORUM_LIST = 'forums/bookmarks';
export const FORUM_LIST = 'forums';
export const COMMUNITY_FORUMS = 'community/forums';
export const FORUM_NOTICE = 'notice';
export const FORUMS_BOOKMARKS_WRITABLE = 'forums/bookmarks/writable';
export const FORUMS_CHECK_COUNTS = 'forums/check/counts';
export const EVENTS = 'events';
export const FORUMS_CARFLUENCER_FORUM = 'forums/carfluencer-forum';
export const FORUMS_USER_FORUM_JOINED_PREVIEW = 'forums/user-forum/joined/preview';
export const FORUMS_USER_FORUM = 'forums/user-forum';
export const FORUMS_USER_FORUM_JOINED = 'forums/user-forum/joined';
export const FORUMS_USER_FORUM_SEARCH = 'forums/user-forum/search';
export const FORUMS_USER_FORUM_CONTENTS_HOT_PREVIEW = 'forums/user-forum/contents/hot/preview';
export const COMMUNITY_HOME_CONTENTS = 'community/home/contents';
export const COMMUNITY_HOME_CONTENTS_SEARCH = 'community/home/contents/search';
export const SHARE_LINK_COMMUNITY = 'links/share/community';
/**
 * `CHECK_MY_CAR_DATA` begins with this path, so this entry of the list matches both.
 */
export const MY_CAR_PRICE = 'api/used-car/market-prices';
export const SUBSCRIBE_MY_CAR_PRICE = 'api/user/settings/notifications';
export const CHECK_MY_CAR_DATA = 'api/used-car/market-prices/pre-request';
/**
 * Contains no listed text, so "attendance/my" alone goes without the member's token. With `EVENTS`
 * in front, as in "v7.2/events/attendance/my", it gets the token. The same holds for the other
 * paths here that begin with "attendance".
 */
export const MY_ATTENDANCE = 'attendance/my';
export const MY_RUN = 'attendance/check';
export const RUN_HISTORY = 'attendance/point/history';
export const PUSH_KAVRIN_RUN = 'attendance/push';
export const MY_POINT_HISTORY = 'api/point/my/history';
export const REFERRAL = 'referral/referrer';
/**
 * The match works in one direction: the URL must contain the entry. `MY_POINT_HISTORY` is listed,
 * but "api/point/my" is shorter than that, so it doesn't match.
 */
export const MY_POINT = 'api/point/my';
export const SHARE_LINK_REFERRAL = 'links/share/referral';
export const POINT_STORE = 'api/store/products';
export const POINT_VARIABLES = 'point/variables';
export const SPECIAL_CAR_BRAND = 'api/custom-vehicle/brand';
export const IN_APP_MESSAGE = 'inapp/messages';
export const IN_APP_MESSAGE_LIST = 'inapp/messages/enable';

/** Requests whose URL contains one of these texts are sent with the member's token. */
export const NEED_AUTH_API: readonly string[] = [
  LOGOUT,
  SSO_UNLINK,
  SSO_SYNC_STATE,
  SSO_SYNC_ACCOUNT,
  MY_PAGE_POST_READ_CHECK,
  MY_PAGE_NEWS_READ_CHECK,
  USER_INFO,
  USER_AUTH_INFO,
  USER_NOTIFICATION,
  BRAND_RECENTLY_VIEW,
  COMMUNITY,
  GET_ESTIMATE_LIST,
  USER_PROFILE_INFO,
  USER_COMMUNITY_NOTI_INFO,
  USER_NEWS_NOTI_INFO,
  BUY_REQUEST_CHAT_NOTI_INFO,
  USER_FCM_TOKEN,
  USER_CAR_VIEW_GRADE,
  USER_CAR_BOOKMARK,
  USER_CAR_INTEREST,
  USER_CONTENTS,
  USER_COMMENTS,
  USER_LIKES,
  CAR_GRADE_PUSH,
  FORUMS,
  FORUMS_CHECK_TITLE,
  FORUMS_THUMBNAIL,
  BOOKMARKED_FORUM_LIST,
  BOOKMARK_FEED_LIST,
  FORUMS_BOOKMARKS_WRITABLE,
  FORUMS_CHECK_COUNTS,
  EVENTS,
  FORUMS_USER_FORUM_JOINED_PREVIEW,
  FORUMS_USER_FORUM,
  FORUMS_USER_FORUM_JOINED,
  FORUMS_USER_FORUM_CONTENTS_HOT_PREVIEW,
  MY_CAR_PRICE,
  SUBSCRIBE_MY_CAR_PRICE,
  CHECK_MY_CAR_DATA,
  MY_POINT_HISTORY,
  USER_BLOCK,
];
