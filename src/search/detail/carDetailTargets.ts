import { handleInterestedCarDataResetAction } from '@/accounts/userSlice';
import type { SelectionListState } from '@/cars/selectionListSlice';
import type { RegionSelection, VsCar } from '@/cars/types';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { MOBILE_WEB_URL } from '@/core/config/environment';
import { navigate, push, pushUnlessFocused, openLogin, RETURN_TO_OPENER } from '@/core/navigation/navigation';
import { openEditor } from '@/core/navigation/openEditor';
import * as routes from '@/core/navigation/routeNames';
import { getStore } from '@/core/state/store';
import { openExternalLink } from '@/integrations/pages/openOutside';
import type { PageData, PageMessage, TargetHandlers } from '@/integrations/pages/pageMessages';
import { onShare } from '@/ui/share/share';

import { BOOKMARK_INDEX } from '../tabIndexes';
import { saveViewedCarGradeId } from '../viewedCars';

type CarDetailMessage = Omit<PageMessage, 'eventTitle'> &
  VsCar & {
    /** The name of an analytics event, or one name for each analytics service. */
    eventTitle?: string | { airbridge?: string; braze?: string };
    payType?: string;
    url?: string;
    from?: string;
    type?: number | string;
    typeName?: string;
    contentId?: number;
    centerId?: number;
    centerName?: string;
    outLinkUrl?: string;
  };

type CarDetailScreen = {
  /** Closes the screen. If there is no screen below, the home screen opens. */
  leave(from: string): void;
  region?: RegionSelection;
};

const from = 'car_detail';
const signIn = () => openLogin({ from, routeName: RETURN_TO_OPENER });

function reportToAirbridge(name: unknown, data?: PageData): void {
  if (name && typeof name === 'string') sendLogEvent({ airbridge: name }, { airbridge: data });
}

function reportToBraze(name: unknown, data?: PageData): void {
  if (!name || typeof name !== 'string') return;
  sendLogEvent({ braze: name }, { braze: { created: new Date().toISOString(), ...data } });
}

/**
 * Sends the event of a message to both analytics services. Braze also gets `brazeDefaults`, unless the message has
 * other values for them.
 */
function reportToAirbridgeAndBraze(
  { eventTitle, eventData, brazeData }: CarDetailMessage,
  brazeDefaults?: PageData,
): void {
  if (typeof eventTitle !== 'object') return;
  reportToAirbridge(eventTitle?.airbridge, eventData);
  reportToBraze(eventTitle?.braze, { ...brazeDefaults, ...brazeData });
}

/** Returns the car, showroom or service center that a new post is about, in the format of the store. */
function getSubjectOfNewPost(message: CarDetailMessage): SelectionListState {
  const { brand, model, grade, year, gradeId, image, price, status, rating } = message;
  const car = { brand, model, grade, year, gradeId };
  const center = { id: message.centerId, name: message.centerName };
  switch (Number(message.type)) {
    case COMMUNITY_TOPIC_TYPE.purchasingQuestion:
      return { carComparisonData: { carOne: { ...car, image, price, status, rating } } };
    case COMMUNITY_TOPIC_TYPE.showroomReview:
      return { showroomData: center };
    case COMMUNITY_TOPIC_TYPE.serviceCenterReview:
      return { serviceCenterData: center };
    default:
      return { carData: car };
  }
}

/** Handles the messages of a car's web page. Each key is the `target` of a message. */
export const CarDetailBridge: TargetHandlers<CarDetailMessage, CarDetailScreen> = {
  back: (_, screen) => screen.leave(from),
  carDetail: ({ gradeId }, { region }) => push(routes.CAR_DETAIL, { id: gradeId, from, ...region }),
  web: ({ title, url }) => navigate(routes.WEB, { title, url, from }),
  login: signIn,
  bookmark: () => {
    // The list of bookmarks may be open below this screen. Clear it, so that it does not show old bookmarks.
    getStore().dispatch(handleInterestedCarDataResetAction());
    navigate(routes.INTERESTED_CAR, { tabIndex: BOOKMARK_INDEX, from });
  },

  calculator: (message) => {
    reportToAirbridgeAndBraze(message);
    pushUnlessFocused(routes.ESTIMATE_CALCULATOR, {
      gradeId: message.gradeId,
      payType: message.payType,
      from,
    });
  },
  consulting: (message) => {
    reportToAirbridgeAndBraze(message, { from: message.from });
    navigate(routes.CONSULTING, { url: message.url, from: message.from });
  },

  communityDetail: ({ type, typeName, contentId }) =>
    push(routes.COMMUNITY_DETAIL, { type, typeName, contentId, from }),
  communityWrite: (message) => {
    if (!getStore().getState().auth.accessToken) return signIn();
    openEditor(routes.COMMUNITY_WRITE, { type: message.type, from, subject: getSubjectOfNewPost(message) });
  },

  viewedCarGradeId: ({ gradeId }) => {
    // An invalid ID would be stored, and sent to the server with every later request for the viewed cars.
    if (Number(gradeId) > 0) void saveViewedCarGradeId(Number(gradeId));
  },
  airbridge: ({ eventTitle, eventData }) => reportToAirbridge(eventTitle, eventData),
  braze: ({ eventTitle, brazeData }) => reportToBraze(eventTitle, brazeData),
  share: ({ gradeId, title }) =>
    void onShare({ contentType: 'car', title, url: `${MOBILE_WEB_URL.pro}/car/${gradeId}` }),
  outLinkOpen: ({ outLinkUrl }) => openExternalLink(outLinkUrl),
};
