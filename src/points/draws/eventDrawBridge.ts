import { logAction } from '@/core/analytics/logAction';
import { navigate, openLogin, RETURN_TO_OPENER, push } from '@/core/navigation/navigation';
import { BENEFIT_RESULT, MAIN } from '@/core/navigation/routeNames';
import { handleCleanUpAction } from '@/core/session/authSlice';
import { getStore } from '@/core/state/store';
import { stringOrEmpty, type TargetHandlers } from '@/integrations/pages/pageMessages';
import { showPageToast } from '@/integrations/pages/pageToasts';
import { onShare } from '@/ui/share/share';

import { getDrawShareLink, RESULT_TITLE, getResultAddress } from './drawAddresses';

type DrawMessage = {
  target?: string;
  toastMessage?: string;
  eventTitle?: string;
  eventData?: string;
  isResultHeader?: boolean;
};

/** What the app posts into a page of the draws. */
export type EventDrawSessionMessage = {
  token: string | null;
  /** True if the page has loaded within the first second of a day. */
  isMidNight?: boolean;
  /** Despite its name, this is true if the user comes back to the app on the SAME day. The pages rely on that. */
  isNextDay?: boolean;
};

/** The functions that the handlers below can call on every screen with a page of the draws. */
type DrawPageHost = { leave: () => void; updateNavigationState: () => void };

/**
 * The handlers for the messages that a page posts to the app. The key is the `target` of the message. `Screen` is what
 * the handlers of one screen need in addition to `DrawPageHost`.
 */
export type EventDrawBridge<Screen = unknown> = TargetHandlers<DrawMessage, DrawPageHost & Screen>;

type DrawScreen = {
  eventId: string | number;
  eventRound: string | number | undefined;
  setIsResultHeader: (isResultHeader: boolean) => void;
  signOutAndAskForLogin: () => void;
};

/** Signs the member out on this device, without a request to the server. */
export const signOutLocally = () => getStore().dispatch(handleCleanUpAction());

export const PAST_RESULTS_TARGETS: EventDrawBridge = {
  back: (_, screen) => screen.leave(),
  toast_show: ({ toastMessage }) => showPageToast(toastMessage),
  navigationStateChange: (_, screen) => screen.updateNavigationState(),
};

export const RESULT_TARGETS: EventDrawBridge = {
  ...PAST_RESULTS_TARGETS,
  airbridge: ({ eventTitle, eventData }) => {
    const name = stringOrEmpty(eventTitle);
    if (name) logAction(name, eventData);
  },
  loginNow: () => openLogin({ from: 'benefit', routeName: RETURN_TO_OPENER }),
  login: () => {
    signOutLocally();
    navigate(MAIN);
  },
};

export const DRAW_TARGETS: EventDrawBridge<DrawScreen> = {
  ...RESULT_TARGETS,
  login: (_, screen) => screen.signOutAndAskForLogin(),
  benefit_result: (_, { eventId }) =>
    push(BENEFIT_RESULT, { title: RESULT_TITLE, url: getResultAddress({ eventId }), eventId }),
  share: (_, { eventId, eventRound }) => void onShare({ url: getDrawShareLink({ eventId, eventRound }) }),
  header: ({ isResultHeader }, screen) => screen.setIsResultHeader(Boolean(isResultHeader)),
};
