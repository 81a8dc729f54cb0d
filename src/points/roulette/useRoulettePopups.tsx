import { useEffect, useEffectEvent, useState } from 'react';

import { Popup } from '@/ui/overlays/Popup';

import type { Win } from './playOutcome';
import { Fanfare, RouletteConfirmContent, RouletteWinContent } from './popupContents';
import { showPointsShortPopup } from './rouletteNotices';
import type { RoulettePlay } from './useRoulettePlay';

// The popup stands outside the screen's tree, so it is shown again whenever what it renders has changed.

/** Tells of too few points for a paid play. */
export function useShortPopup({ isShort, release }: RoulettePlay): void {
  const show = useEffectEvent(() => showPointsShortPopup({ onClose: release }));
  useEffect(() => {
    if (isShort) show();
  }, [isShort]);
}

/** Asks before a paid play. Its tick stays for the whole visit. */
export function useConfirmationPopup({ isConfirming, closeConfirmation, confirm }: RoulettePlay): void {
  const [skipsToday, setSkipsToday] = useState(false);

  const show = useEffectEvent(() =>
    Popup.show({
      contents: () => <RouletteConfirmContent parentState={skipsToday} setParentState={setSkipsToday} />,
      leftButtonTitle: '취소',
      rightButtonTitle: '돌리기',
      rightButtonPressed: () => confirm(skipsToday),
      callbackWithPopupClose: closeConfirmation,
    }),
  );
  useEffect(() => {
    if (isConfirming) show();
  }, [isConfirming, skipsToday]);
}

/** Shows the prize, and offers the reminder to a member who has it off. */
export function useWinPopup(
  { win, closeWin }: RoulettePlay,
  isReminderOn: boolean,
  onRemind: () => void,
): void {
  const [wantsReminder, setWantsReminder] = useState(true);

  const show = useEffectEvent((prize: Win) =>
    Popup.show({
      decoration: <Fanfare isBoost={prize.isBoost} />,
      contents: () => (
        <RouletteWinContent
          point={prize.point}
          myCurrentPoint={prize.myCurrentPoint}
          isShowCheck={!isReminderOn}
          parentState={wantsReminder}
          setParentState={setWantsReminder}
        />
      ),
      rightButtonTitle: prize.isBoost ? '다음 10일 출석 때 또 만나요!' : '확인',
      rightButtonPressed: () => {
        if (!isReminderOn && wantsReminder) onRemind();
      },
      callbackWithPopupClose: () => {
        closeWin();
        setWantsReminder(true);
      },
    }),
  );
  useEffect(() => {
    if (win) show(win);
  }, [win, wantsReminder, isReminderOn]);
}
