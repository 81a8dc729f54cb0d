import { useEffect, useState } from 'react';

import { EntryAdPopup } from '@/integrations/ads/EntryAdPopup';

import { DAY, readStoredValue, writeStoredValue } from './promptStorage';

const HIDDEN_UNTIL_KEY = 'expirationTime';
/** Milliseconds between the start of the home screen and the popup. */
const DELAY = 50;

/** Shows a popup with an ad once, when the home screen opens. The user can hide these popups for one day. */
export function HomeEntryAd() {
  const [isShow, setIsShow] = useState(false);

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    readStoredValue(HIDDEN_UNTIL_KEY, (hiddenUntil) => {
      const mayBeShown = hiddenUntil === null || Date.now() > Number(hiddenUntil);
      if (mayBeShown) timer = setTimeout(() => setIsShow(true), DELAY);
    });
    return () => clearTimeout(timer);
  }, []);

  const close = () => setIsShow(false);

  function hideForOneDay(): void {
    close();
    writeStoredValue(HIDDEN_UNTIL_KEY, String(Date.now() + DAY));
  }

  return (
    <EntryAdPopup
      target="EntryPopup"
      locationPage="landing"
      locationTag1="popup"
      isShow={isShow}
      handleClose={close}
      handleStopViewPress={close}
      handleStopViewTodayPress={hideForOneDay}
    />
  );
}
