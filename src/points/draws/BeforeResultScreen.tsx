/*
 * Joins the address of the past results with the session and header that `useDrawPage` prepares.
 * The token from that hook goes into the address, and the same title serves the page and its
 * header.
 */
import { SessionPage } from '@/integrations/pages/SessionPage';
import { WebHeader } from '@/integrations/pages/WebHeader';

import { PAST_RESULTS_TITLE, getPastResultsAddress } from './drawAddresses';
import { PAST_RESULTS_TARGETS } from './eventDrawBridge';
import { useDrawPage } from './useDrawPage';

/** Shows the web page with the winners of all past draws. */
export default function BeforeResultScreen() {
  const { pageProps, headerProps, token } = useDrawPage({
    targetHandlers: PAST_RESULTS_TARGETS,
    screenContext: {},
    fromForHome: '',
  });
  return (
    <SessionPage
      {...pageProps}
      url={getPastResultsAddress({ token })}
      title={PAST_RESULTS_TITLE}
      header={<WebHeader {...headerProps} title={PAST_RESULTS_TITLE} />}
    />
  );
}
