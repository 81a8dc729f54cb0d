import { sendLogEvent } from '@/core/analytics/eventLog';
import { getHost } from '@/core/config/environment';
import { navigate, push, pushUnlessFocused } from '@/core/navigation/navigation';
import { openNamedRoute } from '@/core/navigation/openEditor';
import * as routes from '@/core/navigation/routeNames';
import { successCertificationAction } from '@/core/session/authSlice';
import { fetchUserInfo } from '@/core/session/fetchUserInfo';
import { getStore } from '@/core/state/store';
import type { LayoutTheme } from '@/ui/layout/LayoutContext';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { Popup } from '@/ui/overlays/Popup';

import { showCashbackLoginPopup, showLoginPopup } from './loginPopups';
import { LOGIN_RETURN_PAGES } from './loginReturnPages';
import { dial, openKakaoChannel, openExternalLink } from './openOutside';
import { stringOrEmpty, type PageData, type PageMessage, type TargetHandlers } from './pageMessages';
import { showPageToast } from './pageToasts';
import { sharePage } from './sharePage';

type WebPageBridge = PageMessage & {
  brandId?: number;
  modelYearId?: number;
  gradeId?: number;
  brandName?: string;
  payType?: string;
  phone?: string;
  type?: number;
  typeName?: string;
  contentId?: number;
  webviewUrl?: string;
  lightOrDark?: LayoutTheme;
  navTarget?: string;
  navParams?: object;
};

/** `WebScreen` shows the page. It passes this object to the handlers below, so that they can change the screen. */
export type WebPageScreen = {
  /** For analytics: what has opened the screen. */
  from: string;
  /** Name of the page in analytics. Screens that the page opens get it as their `from`. */
  pageName: string;
  /** The title from the route's parameters. */
  title?: string;
  /** Closes the screen, unless it is the only one. */
  goBack(): void;
  /** Closes the screen. If it is the only one, the home tab opens. */
  leave(): void;
  /** Posts a message to the page. */
  post(message: object): void;
  updateNavigationState(): void;
  setHeaderHidden(isHidden: boolean): void;
  setBounces(hasBounce: boolean): void;
  setTitle(title: string): void;
  changeTheme(theme: LayoutTheme): void;
  showPopup(popup: 'membersOnly' | 'appInstall'): void;
  /** Calls `showPopup` at once, or when the user returns to the page if another screen covers it. */
  runWhenFocused(showPopup: () => void): void;
};

type WebTargets = TargetHandlers<WebPageBridge, WebPageScreen>;
type WebTarget = WebTargets[string];

/** Creates a handler for messages that need `eventData`. Messages without these data are ignored. */
const createEventDataHandler =
  (run: (data: PageData, screen: WebPageScreen, message: WebPageBridge) => void): WebTarget =>
  (message, screen) => {
    if (message.eventData) run(message.eventData, screen, message);
  };

const openCarDetail: WebTarget = ({ gradeId }, { pageName }) =>
  navigate(routes.CAR_DETAIL, { id: gradeId, from: pageName });

const showPopupWhenFocused = (screen: WebPageScreen, title: string, description: unknown) =>
  screen.runWhenFocused(() =>
    Popup.show({ title, description: stringOrEmpty(description), rightButtonTitle: '확인' }),
  );

/** Call this after the user has proved their identity. Loads the date of that check from the server into the store. */
async function loadIdentityCheckDate(): Promise<void> {
  try {
    const { data } = await fetchUserInfo();
    const certified_data = data.data?.certified_date ?? null;
    getStore().dispatch(successCertificationAction({ certified_data }));
  } catch {
    // The store keeps the old date for now. The next login returns the new one.
  }
}

/** The handlers for the messages of all pages that `WebScreen` shows. */
export const WEB_TARGETS: WebTargets = {
  back: (_, screen) => screen.leave(),
  cashbackGoBack: (_, screen) => screen.goBack(),

  carDetail: openCarDetail,
  'carDetail-airbridge': openCarDetail,
  communityDetail: ({ type, typeName, contentId }, { pageName }) =>
    navigate(routes.COMMUNITY_DETAIL, { type, typeName, contentId, from: pageName }),
  calculator: ({ gradeId, payType }, { pageName }) =>
    pushUnlessFocused(routes.ESTIMATE_CALCULATOR, { gradeId, payType, from: pageName }),
  brandDetail: ({ brandId, brandName, modelYearId }, { pageName }) =>
    navigate(routes.BRAND_PRICE_MAIN, {
      idCarBrand: brandId,
      headerName: brandName,
      focusModelYearId: modelYearId,
      isEv: false,
      from: pageName,
    }),
  webview: ({ webviewUrl, title }, screen) =>
    push(routes.WEB, {
      title: screen.title || stringOrEmpty(title),
      url: stringOrEmpty(webviewUrl),
      from: screen.pageName,
    }),
  'verify-sale': (_, { pageName }) =>
    push(routes.WEB, {
      title: '중고차 판매 인증',
      url: `${getHost()}/ads/verified-used-car/event`,
      from: pageName,
    }),
  navigateInApp: ({ navTarget, navParams }) => {
    if (navTarget) openNamedRoute(navTarget, { ...navParams });
  },

  kakaoChat: openKakaoChannel,
  call: ({ phone }) => dial(phone),
  openUrl: ({ outlinkUrl }) => openExternalLink(outlinkUrl),
  share: sharePage,
  toast: ({ message }) => showPageToast(message),

  'view-event': createEventDataHandler((data, { from }, { eventTitle }) =>
    sendLogEvent({ braze: `view_${eventTitle}` }, { braze: { ...data, from } }),
  ),
  airbridge: createEventDataHandler((data, { from }, { eventTitle }) =>
    sendLogEvent({ airbridge: eventTitle }, { airbridge: { ...data, from } }),
  ),
  'airbridge-from': createEventDataHandler((data, { from }, { eventTitle }) =>
    sendLogEvent(
      { airbridge: from ? `${from}_${eventTitle}` : eventTitle },
      { airbridge: { ...data, from } },
    ),
  ),
  braze: ({ eventTitle, brazeData }) =>
    sendLogEvent({ braze: eventTitle }, { braze: { created: new Date().toISOString(), ...brazeData } }),

  'orvik-variable': (_, screen) => screen.post({ variable: getStore().getState().orvik.variable }),
  navigationStateChange: (_, screen) => screen.updateNavigationState(),
  certificate: createEventDataHandler(({ success, message }, screen) => {
    const update = success === true ? loadIdentityCheckDate() : Promise.resolve();
    screen.runWhenFocused(() => {
      LoadingOverlay.show();
      void update.then(() => LoadingOverlay.close());
      Popup.show({
        title: '본인확인',
        description: stringOrEmpty(message),
        rightButtonTitle: '완료',
        rightButtonPressed: screen.goBack,
      });
    });
  }),

  toggleShowHeader: createEventDataHandler(({ disable }, screen) => screen.setHeaderHidden(Boolean(disable))),
  toggleBounces: createEventDataHandler(({ hasBounce }, screen) => screen.setBounces(Boolean(hasBounce))),
  setTitle: ({ title }, screen) => screen.setTitle(stringOrEmpty(title)),
  changeTheme: ({ lightOrDark }, screen) => screen.changeTheme(lightOrDark === 'dark' ? 'dark' : 'light'),

  appInstall: (_, screen) => screen.showPopup('appInstall'),
  login: (_, screen) => screen.showPopup('membersOnly'),
  floodCarLogin: () =>
    showLoginPopup({
      description: '카브린 침수차 지원금 신청은 로그인 후 가능합니다.',
      params: { routeName: LOGIN_RETURN_PAGES.floodCar },
    }),
  sellMyCarLogin: () =>
    showLoginPopup({
      description: '카브린 내차팔기 신청은 로그인 후 가능합니다.',
      params: { routeName: LOGIN_RETURN_PAGES.sellMyCar },
      clickEvent: 'sell_used_car_popup_click',
    }),
  autoCashbackLogin: () => showCashbackLoginPopup(),
  cashbackPopup: createEventDataHandler(({ description }, screen) =>
    showPopupWhenFocused(screen, '안내', description),
  ),
  consultingComplete: (_, screen) =>
    showPopupWhenFocused(
      screen,
      '상담 신청 완료',
      '고객님께 전문 상담원이 연락드릴 예정입니다.\n 조금만 기다려주세요.\n\n영업일 신청건 : 09:00 ~ 18:00\n휴일 신청건 : 차주 영업일로부터 순차적으로 진행',
    ),
};
