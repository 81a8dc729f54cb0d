import { useEffect, useState } from 'react';

import { EntryAdPopup } from '@/integrations/ads/EntryAdPopup';

import { DAY, readStoredValue, writeStoredValue } from './promptStorage';

const HIDDEN_UNTIL_KEY = 'expirationTime';
const DELAY = 50;

/** The ad over the home. It asks once, when the home opens; "그만 보기" keeps it away for a day. */
export function HomeEntryAd() {
  const [isShow, setIsShow] = useState(false);

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    readStoredValue(HIDDEN_UNTIL_KEY, (until) => {
      if (until === null || Date.now() > Number(until)) timer = setTimeout(() => setIsShow(true), DELAY);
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
