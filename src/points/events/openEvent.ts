import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { isYes } from '@/core/api/isYes';
import { getHost } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { navigate } from '@/core/navigation/navigation';
import { BENEFIT, INVITE, KAVRIN_RUN, WEB } from '@/core/navigation/routeNames';
import { getStore } from '@/core/state/store';
import type { EventCardVariables } from '@/integrations/device/remoteVariables';
import { Toast } from '@/ui/overlays/Toast';

import { DRAW_KEY } from '../draws/drawAddresses';
import type { EventItem } from '../types';

const from = 'home';

/** Logs the press on an event's row, and opens the event's screen or web page. */
export function openEvent(event: EventItem, variables: EventCardVariables): void {
  const { click: analyticsEvent, eventName, abTest } = variables;
  if (analyticsEvent) {
    sendLogEvent(
      { airbridge: analyticsEvent, braze: analyticsEvent },
      { airbridge: { action: '이벤트 클릭', abTest }, braze: { action: `홈 > ${eventName} 클릭`, abTest } },
    );
  }

  switch (event.event_key) {
    case DRAW_KEY:
      navigate(BENEFIT, {
        eventId: event.id,
        is_participate: isYes(event.is_participate),
        eventRound: event.event_round,
        eventStatus: event.event_status,
        eventKey: event.event_key,
        from,
      });
      break;
    case 'REFERRAL':
      navigate(INVITE, { from });
      logAction('home_invite_click', '친구 초대하기 클릭');
      break;
    case 'ATTENDANCE':
      navigate(KAVRIN_RUN, { from });
      break;
    default:
      openEventPage(variables);
  }
}

/** Opens the event's web page, or says that there is none yet. The address is a remote variable. */
function openEventPage({ test, eventName }: EventCardVariables): void {
  if (!test?.url) {
    Toast.show('이벤트 페이지를 준비하고 있어요.');
    return;
  }
  // `test.url` already contains a "?", so more parameters begin with "&".
  const sessionParameters = isWeb ? '&inApp=N' : `&token=${getStore().getState().auth.accessToken}&inApp=Y`;
  navigate(WEB, {
    url: getHost() + test.url + sessionParameters,
    title: test.headerTitle,
    from,
    name: eventName,
  });
}
