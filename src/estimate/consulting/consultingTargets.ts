import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction, logToAirbridgeAndBraze } from '@/core/analytics/logAction';
import {
  navigate,
  navigationDispatch,
  openLogin,
  RETURN_TO_OPENER,
  routeActions,
} from '@/core/navigation/navigation';
import { AUTO_CASHBACK, ESTIMATE_LIST, USER } from '@/core/navigation/routeNames';
import { successGuestLoginAction, successLogoutAction } from '@/core/session/authSlice';
import { getStore } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import type { PageMessage, TargetHandlers } from '@/integrations/pages/pageMessages';
import { sharePage } from '@/integrations/pages/sharePage';
import { facebook } from '@/platform/facebook';

type ConsultingMessage = PageMessage & { guestToken?: string };

type ConsultingScreen = {
  from: string;
  goBack(): void;
  /** Called when the form no longer is a sheet over the previous screen, but fills the whole window. */
  hidePreviousScreen(): void;
};

const CONVERSION_EVENT = 'purchase_conversion';

const createBrazeData = ({ brazeData }: ConsultingMessage, from: string) => ({
  ...brazeData,
  from,
  created: new Date().toISOString(),
});

/** After a request, opens the list of requested consultations. A guest needs the `guestToken` to see the list. */
function openEstimateBox({ guestToken }: ConsultingMessage, { from }: ConsultingScreen): void {
  const params = { isGuest: Boolean(guestToken), isJustComplete: true };
  const { dispatch, getState } = getStore();
  // The page may send the text "undefined" instead of a token. Then keep the token of an earlier request.
  const keepsEarlierToken = isEmpty(guestToken) && Boolean(getState().auth.guestAccessToken);
  // The token must not be a route parameter: the browser's history stores those, so that the next user could see them.
  if (guestToken && !keepsEarlierToken) dispatch(successGuestLoginAction({ guestAccessToken: guestToken }));

  const wasOpenedFromList = from === 'mypage_estimate';
  if (wasOpenedFromList) {
    // The screens are now: list, form, list.
    navigate(USER, { screen: ESTIMATE_LIST, params: { ...params, from: 'consulting' } });
  } else {
    // The list replaces the form.
    navigationDispatch(routeActions.replace(USER, { screen: ESTIMATE_LIST, params }));
  }
}

/** Reports a consultation that was requested from a community post about a car in stock. */
function logStockConsultation(message: ConsultingMessage, { from }: ConsultingScreen): void {
  const { eventTitle, eventData, brazeData } = message;
  const completion = { action: '상담신청 완료', from, ...brazeData };
  logToAirbridgeAndBraze(eventTitle, completion);
  sendLogEvent(
    { airbridge: CONVERSION_EVENT, braze: eventTitle },
    { airbridge: eventData, braze: createBrazeData(message, from) },
  );
  facebook.logEvent(CONVERSION_EVENT, eventData);
}

/** Handles the messages that the consultation page sends to the app. The keys are the targets of the messages. */
export const ConsultingBridge: TargetHandlers<ConsultingMessage, ConsultingScreen> = {
  back: (_, screen) => {
    logAction('car_select_sheet_click', '샐렉시트 닫기', { from: 'home', type: '구매상담' });
    screen.goBack();
  },
  newWindow: (_, screen) => screen.hidePreviousScreen(),
  login: () => openLogin({ from: 'consulting', routeName: RETURN_TO_OPENER }),
  logout: () => void getStore().dispatch(successLogoutAction()),
  estimateList: openEstimateBox,
  'auto-cashback': () => navigate(AUTO_CASHBACK, { from: 'consulting' }),
  share: sharePage,

  braze: (message, { from }) =>
    sendLogEvent({ braze: message.eventTitle }, { braze: createBrazeData(message, from) }),
  selectsheet: ({ eventTitle, eventData }) =>
    sendLogEvent({ airbridge: eventTitle }, { airbridge: eventData }),
  'airbridge-contents-stock': logStockConsultation,
};
