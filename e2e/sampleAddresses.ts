/** An address of a screen, with texts that tests expect there. */
export type Sample = {
  address: string;
  /** A text or a label on the screen. If the screen requests data, this text is part of the answer. */
  shows: string;
  /** The text that a guest sees, if it differs. */
  visitorSees?: string;
  /** A text in the hosted page on the screen. Only browser tests see it: the phone tests don't run hosted pages. */
  pageShows?: string;
  /** True if the screen is still useful when all servers fail. It leaves out the sections that need their data. */
  needsNoServer?: boolean;
  /** True if the screen opens another screen at once, and closes. */
  redirects?: true;
  /** True for screens that a signed-in member only reaches by a link, never by the browser's history. */
  isSignIn?: boolean;
};

/** The member who sees the text in `shows`. */
export const MEMBER = 'hong@example.com';

const HOME = '상담없이 직접 계산하기';
const LOGIN = '아이디 찾기';
export const EVENT_PAGE = encodeURIComponent('http://www.kavrin.localhost:8080/event');

/** One address for each row of `LINK_PATHS`, in the same order. */
export const SAMPLES: readonly Sample[] = [
  { address: '/splash', shows: HOME, redirects: true },
  { address: '/home', shows: '세단 인기 차량 더보기', needsNoServer: true },
  { address: '/consulting/landing', shows: '구매 상담 신청하기' },
  { address: '/bodyType/suv', shows: '기아 쏘렌토' },
  { address: '/priceRange/60/LEASE', shows: '제네시스 G80' },
  { address: '/search/0', shows: '제네시스' },
  { address: '/nonElectricSearchResult?from=push&carType=%5B%22SUV%22%5D', shows: '40 TDI 콰트로' },
  { address: '/community/topic/all', shows: '카페', pageShows: '지금 뜨는 글' },
  { address: '/community/cafe', shows: '물자국 지우는 법 정리' },
  { address: '/mypage', shows: '댓글을 남겼습니다', visitorSees: '비회원 견적함' },
  { address: '/signupFirst', shows: '약관 전체 동의', isSignIn: true },
  { address: '/subscribeGuide', shows: LOGIN, isSignIn: true, redirects: true },
  { address: '/login', shows: '회원가입 없이 둘러보기', isSignIn: true },
  { address: '/emailLogin?from=share', shows: LOGIN, isSignIn: true },
  { address: '/interest/0', shows: '520i M 스포츠 패키지', visitorSees: '로그인 후 사용가능합니다.' },
  { address: '/car/1029', shows: '차량 상세', pageShows: '2.5 프리미엄' },
  { address: '/car-match/1029/1223', shows: '롱레인지 에어' },
  { address: '/community/13/1132', shows: '전기차 충전 예절' },
  { address: '/community/write/1/13', shows: '게시글 작성', visitorSees: LOGIN },
  { address: `/web/${EVENT_PAGE}/News`, shows: 'News', pageShows: '카브린런 시동걸기' },
  { address: '/brand/1/BMW', shows: 'X3 25년식' },
  { address: '/reward', shows: '주간 활동 리워드', pageShows: '1등 10,000P' },
  { address: '/estimate-calculator/1029', shows: '파노라마 선루프' },
  { address: '/estimates', shows: '매칭 3건', visitorSees: LOGIN },
  { address: '/socialConnectionSetting', shows: '연결 계정', visitorSees: '연결된 계정이 없습니다.' },
  { address: '/forum/101', shows: '셀프 세차장 동전' },
  { address: '/forum/bookmark-list', shows: '주말 번개 세단 모임', visitorSees: LOGIN },
  { address: '/invite', shows: '9,000P', visitorSees: '로그인 후 초대 링크 보내기' },
  { address: '/invited-guest?referral=KVR0037B', shows: '4,000P' },
  { address: '/event?eventId=911&eventRound=12', shows: '이벤트', pageShows: '11회 당첨 결과' },
  { address: '/event/result/DC', shows: '지난 당첨 내역', pageShows: '당첨자' },
  { address: '/keywordSearch', shows: '모델 검색', needsNoServer: true },
  { address: '/relatedPost?gradeId=1038', shows: '그랜저 하이브리드 6개월' },
  { address: '/tos', shows: '제1조' },
  { address: '/privacyPolicy', shows: 'Ver 7.0', pageShows: '버전 7.0' },
  { address: '/myCarPrice', shows: '6개월 후', visitorSees: '로그인 하기' },
  { address: '/myPoint', shows: 'HOT글 선정', visitorSees: LOGIN },
  { address: '/pointStore', shows: '아메리카노', visitorSees: LOGIN },
  { address: '/pointGuide', shows: '카브린런 룰렛 이벤트' },
  { address: '/kavrinRun', shows: '18,850', visitorSees: '카브린런 시동걸기' },
  { address: '/new-car-consulting-landing', shows: '자동차 중개 서비스' },
];

/** Returns the text that the screen shows to a member, or to a guest. */
export const getExpectedText = ({ shows, visitorSees = shows }: Sample, member?: string) =>
  member ? shows : visitorSees;

/**
 * Changes the port of a hosted page in a sample address. In browser tests each stand-in service has a port of its own, and
 * hosted pages are on the same port.
 */
export const replacePort = (address: string, port: number) => address.replace('%3A8080', `%3A${port}`);
