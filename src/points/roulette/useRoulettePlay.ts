import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { logAction, logToBoth } from '@/core/analytics/logAction';
import { getRefusal } from '@/core/api/requestFailure';
import { getFormattedDate } from '@/core/format';
import { useIsInFront } from '@/core/navigation/useIsInFront';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { PERSONAL_KEYS, storage } from '@/core/state/storage';
import { useTimers } from '@/core/useTimers';
import { Popup } from '@/ui/overlays/Popup';
import { tellFailure } from '@/ui/overlays/tellFailure';
import { Toast } from '@/ui/overlays/Toast';

import {
  isStatusOfToday,
  notePlay,
  readAccount,
  refetchAttendance,
  showTrueStatus,
  type Account,
} from './attendanceQueries';
import { findLostWin, playOnce } from './playOnce';
import { explainRefusal, isFree, isTooFewPoints, PLAY_COST, type Win } from './playOutcome';
import { showRouletteLoginPopup, showPointsShortPopup } from './rouletteNotices';

const TRY_AGAIN = '다시 한번 시도해주세요.';

/** The day on which paid plays need no confirmation. */
const SKIP_DAY = PERSONAL_KEYS.rouletteSkipDay;

const DELAYS = {
  /** From reading the stored skip day to using it. */
  skipDay: 50,
  /** How long the wheel turns before the play is sent. */
  spin: 1500,
  /** From a refusal that explains nothing to saying so. */
  watchdog: 3000,
  /** From the closing of a popup to the release of the lock. */
  afterConfirmation: 500,
  afterWin: 1000,
};

/** Where a play stands. In every phase but "idle" the lock is held. */
type Phase = 'idle' | 'checking' | 'short' | 'confirming' | 'spinning' | 'won' | 'closing';

const today = () => getFormattedDate(new Date());

/** `known` is the account as it was last loaded. */
type Options = { known: Account; onSend: () => void };

/** One play at a time, from the tap to the closing of its last popup. No play costs points that wasn't agreed to. */
export function useRoulettePlay({ known, onSend }: Options) {
  const isLoggedIn = useIsLoggedIn();
  const isFocused = useIsInFront();
  const navigation = useNavigation();
  const timers = useTimers(DELAYS);
  const [phase, setPhase] = useState<Phase>('idle');
  /** Holds from the very tap on: a second one may come before the next render. */
  const lock = useRef(false);
  const [spins, setSpins] = useState(0);
  const [isBoostSpinShown, setIsBoostSpinShown] = useState(false);
  const [skipDay, setSkipDay] = useState<string | null>(null);
  const [win, setWin] = useState<Win>();

  useEffect(() => {
    if (!isFocused) return;
    void storage.getItem(SKIP_DAY).then((day) => timers.set('skipDay', () => setSkipDay(day)));
  }, [isFocused, timers]);

  function enter(next: Phase): void {
    lock.current = next !== 'idle';
    setPhase(next);
  }

  function release(): void {
    enter('idle');
    setIsBoostSpinShown(false);
  }

  const reset = useEffectEvent(() => {
    if (!lock.current) return;
    Popup.close();
    timers.cancelAll();
    setWin(undefined);
    release();
  });
  // A play ends with the session and with the screen. Answers that come after that find the lock open.
  useEffect(() => {
    if (!isLoggedIn) reset();
  }, [isLoggedIn]);
  useEffect(
    () => () => {
      lock.current = false;
    },
    [],
  );

  function whenKnown(account: Promise<Account>, act: (account: Account) => void): void {
    void account.then((answer) => lock.current && act(answer));
  }

  function start(): void {
    logAction('kavrin_run_roulette_click', '스타트 클릭');
    if (!isLoggedIn) return showRouletteLoginPopup();
    if (lock.current) return;
    enter('checking');
    void findLostWin().then((win) => (win ? celebrate(win) : lock.current && begin()), fail);
  }

  function begin(): void {
    // On the same day a question needs no reply first.
    const isSure = isFree(known.attendance) || (isStatusOfToday() && (known.balance ?? 0) >= PLAY_COST);
    if (isSure) proceed(known);
    else whenKnown(readAccount(), proceed);
  }

  function proceed(account: Account): void {
    const { attendance, balance = PLAY_COST } = account;
    if (isFree(attendance) || (skipDay === today() && balance >= PLAY_COST)) spin(account);
    // Nobody is there to answer a question.
    else if (!navigation.isFocused()) release();
    // On a dead line nobody knows the price: it may be the day's free play.
    else if (!attendance && account.balance === undefined) {
      release();
      Toast.show(TRY_AGAIN);
    } else enter(balance < PLAY_COST ? 'short' : 'confirming');
  }

  /** While the wheel turns, the server is asked whether the play is still free, and for the balance before it. */
  function spin({ attendance }: Account, mayCost = skipDay === today()): void {
    enter('spinning');
    if (attendance?.is_boost) setIsBoostSpinShown(true);
    else setSpins((count) => count + 1);
    const account = readAccount();
    timers.set('spin', () =>
      whenKnown(account, (now) => {
        if (mayCost || isFree(now.attendance)) return play(now);
        setIsBoostSpinShown(false);
        proceed(now);
      }),
    );
  }

  function play(account: Account): void {
    onSend();
    void playOnce(account).then(celebrate, fail);
  }

  function fail(failure: unknown): void {
    if (isTooFewPoints(failure)) {
      release();
      return showPointsShortPopup({ from: 'kavrinrun' });
    }
    const refusal = getRefusal(failure);
    const explanation = refusal && explainRefusal(refusal);
    const giveUp = () => {
      release();
      showTrueStatus();
      tellFailure(failure, explanation ?? TRY_AGAIN);
    };
    if (lock.current && refusal && !explanation) timers.set('watchdog', giveUp);
    else giveUp();
  }

  function celebrate(prize: Win): void {
    const { point, isBoost } = prize;
    if (lock.current) {
      enter('won');
      setWin(prize);
    } else Toast.show(`${point} P 당첨!`); // A link has led away for good.
    const count = known.attendance?.acc_count;
    logToBoth('kavrin_run_roulette_complete', { action: '포인트 획득', point, isBoost, count });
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
      void storage.setItem(SKIP_DAY, today());
    }
    spin(known, true);
  }

  function closeWin(): void {
    if (win) notePlay(win.isBoost);
    enter('closing');
    setWin(undefined);
    setIsBoostSpinShown(false);
    timers.set('afterWin', release);
    refetchAttendance();
  }

  return {
    isLocked: phase !== 'idle',
    // A link may lead away from a popup. It is there again when the screen is.
    isShort: isFocused && phase === 'short',
    isConfirming: isFocused && phase === 'confirming',
    win: isFocused ? win : undefined,
    isSpinning: phase === 'checking' || phase === 'spinning',
    /** Counts the ordinary plays: each starts the wheel anew. */
    spins,
    isBoostSpinShown,
    start,
    release,
    closeConfirmation,
    confirm,
    closeWin,
  };
}

export type RoulettePlay = ReturnType<typeof useRoulettePlay>;
