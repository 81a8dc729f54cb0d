import { useEffect, useEffectEvent, useRef } from 'react';

import { Popup } from '@/ui/overlays/Popup';

import type { Win } from './playOutcome';
import { Fanfare, RouletteConfirmContent, RouletteWinContent } from './popupContents';
import { showPointsShortPopup } from './rouletteNotices';
import type { RoulettePlay } from './useRoulettePlay';

// A popup that is shown again takes the focus anew. So a tick is kept in a ref, and shows by itself.

/** Tells of too few points for a paid play. */
export function useShortPopup({ isShort, release }: RoulettePlay): void {
  const show = useEffectEvent(() => showPointsShortPopup({ onClose: release }));
  useEffect(() => {
    if (isShort) show();
  }, [isShort]);
}

/** Asks before a paid play. Its tick stays for the whole visit. */
export function useConfirmationPopup({ isConfirming, closeConfirmation, confirm }: RoulettePlay): void {
  const skipsToday = useRef(false);

  const show = useEffectEvent(() => {
    const isTicked = skipsToday.current;
    const tick = (skips: boolean) => (skipsToday.current = skips);
    Popup.show({
      contents: () => <RouletteConfirmContent parentState={isTicked} setParentState={tick} />,
      leftButtonTitle: '취소',
      rightButtonTitle: '돌리기',
      rightButtonPressed: () => confirm(skipsToday.current),
      callbackWithPopupClose: closeConfirmation,
    });
  });
  useEffect(() => {
    if (isConfirming) show();
  }, [isConfirming]);
}

/** Shows the prize, and offers the reminder to a member who has it off. */
export function useWinPopup(
  { win, closeWin }: RoulettePlay,
  isReminderOn: boolean,
  onRemind: () => void,
): void {
  /** The prize whose reminder was unticked. */
  const declined = useRef<Win>(undefined);

  const show = useEffectEvent((prize: Win) => {
    const wantsReminder = () => declined.current !== prize;
    const tick = (wants: boolean) => (declined.current = wants ? undefined : prize);
    Popup.show({
      decoration: <Fanfare isBoost={prize.isBoost} />,
      contents: () => (
        <RouletteWinContent
          point={prize.point}
          myCurrentPoint={prize.myCurrentPoint}
          isShowCheck={!isReminderOn}
          parentState={wantsReminder()}
          setParentState={tick}
        />
      ),
      rightButtonTitle: prize.isBoost ? '다음 10일 출석 때 또 만나요!' : '확인',
      rightButtonPressed: () => {
        if (!isReminderOn && wantsReminder()) onRemind();
      },
      callbackWithPopupClose: closeWin,
    });
  });
  useEffect(() => {
    if (win) show(win);
  }, [win, isReminderOn]);
}
