import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';

import { logAction, logToBoth } from '@/core/analytics/logAction';
import { getFormattedDate } from '@/core/format';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { storage } from '@/core/state/storage';
import { useTimers } from '@/core/useTimers';
import { errorReporter } from '@/platform/errorReporter';
import { Toast } from '@/ui/overlays/Toast';

import type { AttendanceStatus } from '../types';
import { notePlay, refetchAttendance, refetchStatus, useMutateRun } from './attendanceQueries';
import { PLAY_COST, readPlayOutcome, type Win } from './playOutcome';
import { showLoginPopup, showPointsShortPopup } from './rouletteNotices';

/** The day on which paid plays need no confirmation. */
const SKIP_DAY = 'runRouletteExpTime';

const DELAYS = {
  /** From reading the stored skip day to using it. */
  skipDay: 50,
  /** How long the wheel turns before the play is sent. */
  spin: 1500,
  /** From a reply that tells nothing to giving up. */
  watchdog: 3000,
  /** From the closing of a popup to the release of the lock. */
  afterConfirmation: 500,
  afterWin: 1000,
};

/** Where a play stands. In every phase but "idle" the lock is held. */
type Phase = 'idle' | 'short' | 'confirming' | 'spinning' | 'won' | 'closing';

const today = () => getFormattedDate(new Date());

type Options = { status: AttendanceStatus | undefined; onSend: () => void };

/** One play at a time, from the tap to the closing of its last popup. */
export function useRoulettePlay({ status, onSend }: Options) {
  const isLoggedIn = useIsLoggedIn();
  const isFocused = useIsFocused();
  const { mutate } = useMutateRun();
  const timers = useTimers(DELAYS);
  const [phase, setPhase] = useState<Phase>('idle');
  /** Holds from the very tap on: a second one may come before the next render. */
  const lock = useRef(false);
  const [spins, setSpins] = useState(0);
  const [isBoostSpinShown, setIsBoostSpinShown] = useState(false);
  const [skipDay, setSkipDay] = useState<string | null>(null);
  const [win, setWin] = useState<Win>();
  const { attendance_info: attendance, wallet } = status ?? {};
  /** Also true while the status is not known: the free play may be gone, and no play may cost unasked. */
  const isPaid = !attendance || (attendance.is_today_done && !attendance.is_boost);

  useEffect(() => {
    if (!isFocused) return;
    storage
      .getItem(SKIP_DAY)
      .then((day) => timers.set('skipDay', () => setSkipDay(day)), errorReporter.captureException);
  }, [isFocused, timers]);

  function enter(next: Phase): void {
    lock.current = next !== 'idle';
    setPhase(next);
  }

  function release(): void {
    enter('idle');
    setIsBoostSpinShown(false);
  }

  function spin(): void {
    enter('spinning');
    if (attendance?.is_boost) setIsBoostSpinShown(true);
    else setSpins((count) => count + 1);
    timers.set('spin', () => {
      onSend();
      mutate(undefined, { onSuccess: (reply) => settle(readPlayOutcome(reply, wallet?.balance)) });
    });
  }

  function settle(outcome: ReturnType<typeof readPlayOutcome>): void {
    switch (outcome.kind) {
      case 'won': {
        const { point, isBoost } = outcome.win;
        enter('won');
        setWin(outcome.win);
        const count = attendance?.acc_count;
        logToBoth('kavrin_run_roulette_complete', { action: '포인트 획득', point, isBoost, count });
        break;
      }
      case 'refused':
        release();
        Toast.show(outcome.message);
        break;
      case 'tooFewPoints':
        release();
        showPointsShortPopup({ from: 'kavrinrun' });
        break;
      case 'unknown':
        // Only the reply may have been lost. Then the free play is gone, and the next tap would pay unasked.
        notePlay({ isBoost: false, myCurrentPoint: wallet?.balance });
        refetchStatus();
        timers.set('watchdog', () => {
          Toast.show('다시 한번 시도해주세요.');
          release();
        });
    }
  }

  function start(): void {
    logAction('kavrin_run_roulette_click', '스타트 클릭');
    if (!isLoggedIn) return showLoginPopup();
    if (lock.current) return;
    if (!attendance) refetchStatus();
    if (isPaid && wallet && wallet.balance < PLAY_COST) {
      enter('short');
      showPointsShortPopup({ onClose: release });
    } else if (isPaid && skipDay !== today()) enter('confirming');
    else spin();
  }

  function closeConfirmation(): void {
    enter('closing');
    timers.set('afterConfirmation', release);
  }

  /** Runs after `closeConfirmation`, and takes the lock over from it. */
  function confirm(skipsToday: boolean): void {
    timers.cancel('afterConfirmation');
    if (skipsToday) {
      setSkipDay(today());
      storage.setItem(SKIP_DAY, today()).catch(errorReporter.captureException);
    }
    spin();
  }

  function closeWin(): void {
    if (win) notePlay(win);
    enter('closing');
    setWin(undefined);
    setIsBoostSpinShown(false);
    timers.set('afterWin', release);
    refetchAttendance();
  }

  return {
    isLocked: phase !== 'idle',
    isConfirming: phase === 'confirming',
    isSpinning: phase === 'spinning',
    /** Counts the ordinary plays: each starts the wheel anew. */
    spins,
    isBoostSpinShown,
    win,
    start,
    closeConfirmation,
    confirm,
    closeWin,
  };
}

export type RoulettePlay = ReturnType<typeof useRoulettePlay>;
