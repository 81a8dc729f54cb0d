import { settings } from './settings';

/** Labels by number. For a number without a label, the app shows nothing. */
type Labels = Readonly<Record<number, string>>;

/** The topics of posts, with their numbers on the server. Three topics share number 13. */
export const COMMUNITY_TOPIC_TYPE = {
  partner: 100,
  noti: 101,
  ownerReview: 11,
  purchasingQuestion: 12,
  freeTopic: 13,
  bestshot: 13,
  kavtip: 13,
  shortReview: 26,
  showroomReview: 27,
  serviceCenterReview: 28,
  carIssue: 29,
  recall: 30,
  productReview: 32,
  testDriveReview: 41,
  contentsStock: 42,
} as const;

type Topics = typeof COMMUNITY_TOPIC_TYPE;

/** The numbers of all topics except the named ones. With this type, the compiler finds missing rows in a table. */
export type TopicExcept<Names extends keyof Topics> = Exclude<Topics[keyof Topics], Topics[Names]>;

export const COMMUNITY_TOPIC_TYPE_NAME: Labels = {
  100: 'zerur',
  11: '오너리뷰',
  12: '구매고민',
  13: '자유주제',
  26: '한줄평',
  27: '전시장',
  28: 'AS센터',
  29: '고질병',
  30: '리콜',
  32: '용품시공',
  41: '시승후기',
  101: '공지',
} satisfies Record<TopicExcept<'contentsStock'>, string>;

/** The names of the topics in analytics events. */
export const COMMUNITY_TOPIC_EVENT_NAME: Labels = {
  100: 'ridarazadi',
  11: 'ownerReview',
  12: 'buyConsideration',
  13: 'freeTopic',
  26: 'shortReview',
  27: 'showroomReview',
  28: 'serviceCenterReview',
  29: 'carIssue',
  32: 'productReview',
  41: 'testDriveReview',
  42: 'contentsStock',
} satisfies Record<TopicExcept<'noti' | 'recall'>, string>;

/** The tabs of the popular posts, one for each topic. */
export const HOT_ARTICLES_ROUTES = [
  { key: '#freeTopic', title: '자유주제' },
  { key: '#buyingConsideration', title: '구매고민' },
  { key: '#vehicleReview', title: '차량리뷰' },
  { key: '#carIssue', title: '고질병' },
] as const;

export const PRODUCT_CATEGORY_TYPE_NAME = {
  1: '실내용품',
  2: '실외용품',
  3: '세차용품',
  4: '관리용품',
  5: '소품/기기',
  6: '교체/시공',
  7: '기타',
} as const;

/** "Notice". Posts get a badge for notices if the author's nickname contains this word. */
export const ANNOUNCEMENT = '공지';
export const STAR_POINT_DECIMAL = 1;
export const NUM_OF_CAR_TAG_LIMIT = 3;
export const REQUIRED_NUM_OF_OWNER_REVIEW_IMAGE = 3;
export const REQUIRED_NUM_OF_TEST_DRIVE_REVIEW_IMAGE = 3;
export const FORUM_TYPE = { NORMAL: 1, PARTNER: 2 } as const;
export const VIEW_TYPE = { ONE_ITEM: 1, LIST: 2 } as const;
export const AUTH_TYPE = { NORMAL: 'normal', ADMIN: 'admin', EXPERT: 'expert' } as const;
export const KAVRIN_ADMIN_ID = { NOTICE: settings.noticeAdministratorId } as const;
export const STOCK_INQUIRY_ANSWERER_ID = settings.stockInquiryAnswererId;

/** The sale states of a car. */
export const CAR_STATUS_TYPE = {
  releasingSoon: 1,
  preOrder: 2,
  sale: 3,
  needingToWait: 4,
  soldoutBeforeDiscontinued: 5,
  discontinued: 6,
  temporarilyStopSelling: 7,
  carryOverDiscount: 8,
  manufacturerSales: 9,
  smallQuantity: 10,
  discontinedOldModel: 11,
} as const;

export type CarStatus = (typeof CAR_STATUS_TYPE)[keyof typeof CAR_STATUS_TYPE];

/** `carryOverDiscount` has no label. */
export const CAR_STATUS_TYPE_NAME: Labels = {
  1: '출시예정',
  2: '사전예약',
  3: '판매중',
  4: '대기필요',
  5: '단종 전 완판',
  6: '단종',
  7: '판매일시중단',
  9: '제조사판매',
  10: '소량재고',
  11: '단종',
} satisfies Record<Exclude<CarStatus, typeof CAR_STATUS_TYPE.carryOverDiscount>, string>;

// The sale states of the cars that each picker offers. Requests send them as one parameter, separated by commas.
export const ALL_CAR_STATUS_LIST: readonly number[] = Object.values(CAR_STATUS_TYPE);
export const CAR_SELECTION_STATUS_LIST: readonly number[] = [3, 4, 5, 6, 7, 8, 9, 10, 11];
export const CAR_COMPARISON_STATUS_LIST: readonly number[] = [3, 4, 5, 8, 9, 10, 11];
export const CONSULTING_CAR_STATUS_LIST: readonly number[] = [2, 3, 4, 10];

export const CENTER_TYPE = { all: 0, serviceCenter: 1, showroom: 2 } as const;
export const NON_IMPORTED_BRAND_LIST: readonly string[] = [
  '기아',
  '르노삼성',
  '쉐보레',
  '쌍용',
  '제네시스',
  '현대',
];
export const HIGH_END_BRAND_ID_NAME: Labels = {
  4: '람보르기니',
  7: '롤스로이스',
  11: '맥라렌',
  14: '벤틀리',
  20: '애스턴마틴',
  30: '페라리',
};
export const ELECTRIC_FUEL_TYPE = '전기';
export const ELECTRIC_CAR = '전기차';
export const CHANGED_FUEL_TYPE_NAME = {
  prevDiesel: '경유',
  diesel: '디젤',
  prevGasoline: '휘발유',
  gasoline: '가솔린',
} as const;
export const SUPER_TURBO_CHARGER = '과급기 터보차저/슈퍼차저';
/** The server's name for `SUPER_TURBO_CHARGER`. */
export const SUPER_CHARGER = '과급기';

/** The purposes of an SMS with a verification code. */
export const AUTH_PHONE_MODE = {
  SIGN_UP: 1,
  FIND_EMAIL: 2,
  USER_FIND_PASSWORD: 3,
  GUEST_FIND_PASSWORD: 4,
  MODIFY: 5,
} as const;
export const LOGIN_TYPE = { KAVRIN: 1 } as const;

// The platforms of an account. `KAVRIN` is an account with email and password.
export const KAKAO = 'KAKAO';
export const APPLE = 'APPLE';
export const KAVRIN = 'KAVRIN';

/** The domains that an email input suggests, with the most common ones first. */
export const DOMAIN_LIST: readonly string[] = [
  'naver.com',
  'gmail.com',
  'hanmail.net',
  'daum.net',
  'kakao.com',
  'nate.com',
  'icloud.com',
  'hotmail.com',
  'outlook.com',
  'yahoo.com',
  'yahoo.co.kr',
  'outlook.kr',
  'korea.com',
  'live.com',
  'me.com',
  'msn.com',
];

export const PADDING_X = 40;
export const WEB_MAX_WIDTH = 700;
/** The address of the image server. It ends with "/". */
export const DEFAULT_IMAGE_URL = settings.imageHost;
