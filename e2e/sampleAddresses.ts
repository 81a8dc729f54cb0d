export type Sample = {
  address: string;
  /** A text of the screen. Where the screen asks a server, it is one that the answer brings. */
  shows: string;
  /** What a visitor who is signed out sees, if that is something else. */
  visitorSees?: string;
  /** A text of the page that the screen hosts. Only browsers run that page. */
  pageShows?: string;
};

/** The member for whom `shows` holds. */
export const MEMBER = 'hong@example.com';

const EVENT_PAGE = encodeURIComponent('http://www.kavrin.localhost:8080/event');

/** One address for each row of `LINK_PATHS`, in the same order. */
export const SAMPLES: readonly Sample[] = [
  { address: `/splash`, shows: '' },
  { address: `/home`, shows: '' },
  { address: `/consulting/landing`, shows: '' },
  { address: `/bodyType/suv`, shows: '' },
  { address: `/priceRange/60/LEASE`, shows: '' },
  { address: `/search/0`, shows: '' },
  { address: `/nonElectricSearchResult?from=push&carType=%5B%22SUV%22%5D`, shows: '' },
  { address: `/community/topic/all`, shows: '' },
  { address: `/community/cafe`, shows: '' },
  { address: `/mypage`, shows: '' },
  { address: `/signupFirst`, shows: '' },
  { address: `/subscribeGuide?platform=KAKAO&email=driver.kakao%40example.com&idUser=29`, shows: '' },
  { address: `/login`, shows: '' },
  { address: `/emailLogin`, shows: '' },
  { address: `/interest/0`, shows: '' },
  { address: `/car/1029`, shows: '' },
  { address: `/car-match/1029/1223`, shows: '' },
  { address: `/community/13/1132`, shows: '' },
  { address: `/community/write/1/13`, shows: '' },
  { address: `/web/${EVENT_PAGE}/Event`, shows: '' },
  { address: `/brand/1/BMW`, shows: '' },
  { address: `/reward`, shows: '' },
  { address: `/estimate-calculator/1029`, shows: '' },
  { address: `/estimates`, shows: '' },
  { address: `/socialConnectionSetting`, shows: '' },
  { address: `/forum/101`, shows: '' },
  { address: `/forum/bookmark-list`, shows: '' },
  { address: `/invite`, shows: '' },
  { address: `/invited-guest`, shows: '' },
  { address: `/event/DC`, shows: '' },
  { address: `/event/result/DC`, shows: '' },
  { address: `/keywordSearch`, shows: '' },
  { address: `/relatedPost?gradeId=1029`, shows: '' },
  { address: `/tos`, shows: '' },
  { address: `/privacyPolicy`, shows: '' },
  { address: `/myCarPrice`, shows: '' },
  { address: `/myPoint`, shows: '' },
  { address: `/pointStore`, shows: '' },
  { address: `/pointGuide`, shows: '' },
  { address: `/kavrinRun`, shows: '' },
  { address: `/new-car-consulting-landing`, shows: '' },
];

/** In browser tests the hosted pages are on the port of the test's own service. */
export const onPort = (address: string, port: number) => address.replace('%3A8080', `%3A${port}`);
