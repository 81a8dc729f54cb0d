/*
 * Combines the draw's id from the route with the token from `useDrawPage` to build the address of
 * the result page. The second header button leads on to the past results and hands over the same
 * token and `DRAW_KEY`, so both pages are opened with the same session and key.
 */
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { SessionPage } from '@/integrations/pages/SessionPage';

import { BenefitHeader } from './BenefitHeader';
import {
  DRAW_KEY,
  openPastResults,
  PAST_RESULTS_TITLE,
  RESULT_TITLE,
  getResultAddress,
} from './drawAddresses';
import { RESULT_TARGETS } from './eventDrawBridge';
import { useDrawPage } from './useDrawPage';

/** Shows the web page with the result of one draw. */
export default function BenefitResultScreen() {
  const { eventId } = useRouteParams<'BenefitResult'>();
  const { pageProps, headerProps, token } = useDrawPage({
    targetHandlers: RESULT_TARGETS,
    screenContext: {},
  });
  return (
    <SessionPage
      {...pageProps}
      url={getResultAddress({ eventId, token, eventKey: DRAW_KEY })}
      title={RESULT_TITLE}
      header={
        <BenefitHeader
          {...headerProps}
          title={RESULT_TITLE}
          subText={PAST_RESULTS_TITLE}
          onPressSubText={() => openPastResults({ token, eventKey: DRAW_KEY })}
        />
      }
    />
  );
}
