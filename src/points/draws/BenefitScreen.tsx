import dayjs from 'dayjs';
import { useEffect, useEffectEvent, useState } from 'react';
import { AppState, Platform } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppSelector } from '@/core/state/store';
import { AppInstallPopup } from '@/integrations/pages/AppInstallPopup';
import { MembersOnlyPopup } from '@/integrations/pages/MembersOnlyPopup';
import { SessionPage } from '@/integrations/pages/SessionPage';
import { CenterModal } from '@/ui/modals/CenterModal';

import { BenefitHeader } from './BenefitHeader';
import {
  getDrawAddress,
  getNoticeAddress,
  openPastResults,
  PAST_RESULTS_TITLE,
  RESULT_TITLE,
} from './drawAddresses';
import { DRAW_TARGETS, signOutLocally } from './eventDrawBridge';
import { useDrawId } from './useDrawId';
import { useDrawPage } from './useDrawPage';

const NOT_OPEN_YET = 0;

/** True during the first second after midnight. */
const isMidNight = () => dayjs().diff(dayjs().startOf('day')) <= 1000;

/** Shows the web page of a draw. Until the draw begins, shows the page that announces it. */
export default function BenefitScreen() {
  const params = useRouteParams<'Benefit'>();
  const { eventRound, eventStatus, from } = params;
  const eventId = useDrawId();
  const gift = useAppSelector((state) => state.orvik.variable.home?.benefit?.preview?.gift);
  const isLoggedIn = useIsLoggedIn();
  const [isResultHeader, setIsResultHeader] = useState(false);
  const [popup, setPopup] = useState<'membersOnly' | 'appInstall' | null>(null);
  const closePopup = () => setPopup(null);

  function signOutAndAskForLogin(): void {
    signOutLocally();
    setPopup('membersOnly');
  }

  const { pageProps, headerProps, sendSessionToPage, token } = useDrawPage({
    targetHandlers: DRAW_TARGETS,
    screenContext: { eventId, eventRound, setIsResultHeader, signOutAndAskForLogin },
    fromForHome: 'benefit',
    getLoadFlags: () => ({ isMidNight: isMidNight() }),
  });

  const logView = useEffectEvent(() => {
    const draw = { eventId: Number(params.eventId ?? 0), eventRound: Number(eventRound), from };
    sendLogEvent({ braze: 'view_benefit' }, { braze: draw });
  });
  useEffect(() => logView(), []);

  // Despite its name, `isNextDay` must be true if the user returns on the SAME day. The pages rely on this.
  const reportReturnToApp = useEffectEvent((isSameDay: boolean) =>
    sendSessionToPage({ isNextDay: isSameDay }),
  );
  useEffect(() => {
    let dayOfLeaving: number | undefined;
    const listener = AppState.addEventListener('change', (state) => {
      const isLeavingApp = state !== 'active';
      if (isLeavingApp) dayOfLeaving = dayjs().date();
      else reportReturnToApp(dayjs().date() === dayOfLeaving);
    });
    return () => listener.remove();
  }, []);

  /** Opens the results of earlier draws. Users who may not see them are asked to install the app or to log in. */
  function showPastResults(): void {
    const isMemberInApp = isLoggedIn && !isWeb;
    // `isResultHeader`: the page shows the result of this draw. From there, everybody may see the earlier results.
    if (isResultHeader || isMemberInApp) openPastResults({ token });
    else if (isWeb) setPopup('appInstall');
    else signOutAndAskForLogin();
  }

  const query = { eventId, token, eventRound, platform: Platform.OS };
  const url =
    Number(eventStatus) === NOT_OPEN_YET ? getNoticeAddress({ ...query, gift }) : getDrawAddress(query);
  const title = isResultHeader ? RESULT_TITLE : '이벤트';
  return (
    <>
      <SessionPage
        {...pageProps}
        url={url}
        title={title}
        header={
          <BenefitHeader
            {...headerProps}
            title={title}
            subText={PAST_RESULTS_TITLE}
            onPressSubText={showPastResults}
          />
        }
      />
      <CenterModal isShow={popup === 'membersOnly'} handleClose={closePopup}>
        <MembersOnlyPopup handleLeftPress={closePopup} eventTitle="draw" />
      </CenterModal>
      <CenterModal isShow={popup === 'appInstall'} handleClose={closePopup}>
        <AppInstallPopup handleLeftPress={closePopup} location="benefitHeader" eventTitle="draw" />
      </CenterModal>
    </>
  );
}
