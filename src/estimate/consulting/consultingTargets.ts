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

type ConsultingScreen = { from: string; leave(): void; fillWindow(): void };

const CONVERSION = 'purchase_conversion';

const stamped = ({ brazeData }: ConsultingMessage, from: string) => ({
  ...brazeData,
  from,
  created: new Date().toISOString(),
});

function openEstimateBox({ guestToken }: ConsultingMessage, { from }: ConsultingScreen): void {
  const params = { isGuest: Boolean(guestToken), isJustComplete: true };
  const { dispatch, getState } = getStore();
  // The page has signed its guest in, maybe with another number than before. Among the parameters the browser's history
  // would keep the token, and open the box again for whoever comes next. A page may also write "undefined" for none.
  if (guestToken && !(isEmpty(guestToken) && getState().auth.guestAccessToken))
    dispatch(successGuestLoginAction({ guestAccessToken: guestToken }));
  if (from === 'mypage_estimate') {
    navigate(USER, { screen: ESTIMATE_LIST, params: { ...params, from: 'consulting' } });
  } else navigationDispatch(routeActions.replace(USER, { screen: ESTIMATE_LIST, params }));
}

function reportStockRequest(message: ConsultingMessage, { from }: ConsultingScreen): void {
  const { eventTitle, eventData, brazeData } = message;
  const completion = { action: '상담신청 완료', from, ...brazeData };
  logToAirbridgeAndBraze(eventTitle, completion);
  sendLogEvent(
    { airbridge: CONVERSION, braze: eventTitle },
    { airbridge: eventData, braze: stamped(message, from) },
  );
  facebook.logEvent(CONVERSION, eventData);
}

/** What the consultation page can ask of the app. */
export const ConsultingBridge: TargetHandlers<ConsultingMessage, ConsultingScreen> = {
  back: (_, screen) => {
    logAction('car_select_sheet_click', '샐렉시트 닫기', { from: 'home', type: '구매상담' });
    screen.leave();
  },
  newWindow: (_, screen) => screen.fillWindow(),
  login: () => openLogin({ from: 'consulting', routeName: RETURN_TO_OPENER }),
  logout: () => void getStore().dispatch(successLogoutAction()),
  estimateList: openEstimateBox,
  'auto-cashback': () => navigate(AUTO_CASHBACK, { from: 'consulting' }),
  share: sharePage,

  braze: (message, { from }) =>
    sendLogEvent({ braze: message.eventTitle }, { braze: stamped(message, from) }),
  selectsheet: ({ eventTitle, eventData }) =>
    sendLogEvent({ airbridge: eventTitle }, { airbridge: eventData }),
  'airbridge-contents-stock': reportStockRequest,
};
