import { CommonActions, useNavigation, useRoute, type NavigationAction } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { navigationRef } from './navigation';

type Guard = {
  /** Whether something would be missed. Then other screens open above this one where they can. */
  isWriting: () => boolean;
  /** What has been written is on its way. Whoever leaves is not asked, and a notice tells how it ended. */
  isSending?: boolean;
  /**
   * Asks before the screen goes, and answers whether it did. `leave` goes on to where the step led. A push or a
   * link takes the user away, too: `isStepBack` is false for them.
   */
  ask: (leave: () => void, isStepBack: boolean) => boolean;
};

type OpenRoute = { key?: string; state?: { routes: readonly OpenRoute[] } };

/** Of the open screens that have a guard, by the key of their route. */
const writings = new Map<string, () => boolean>();
let isUnasked = false;

/** For the app's own moves: once a post was sent, or another member has signed in, no screen asks. */
export function leaveWithoutConfirm(move: () => void): void {
  const before = isUnasked;
  isUnasked = true;
  try {
    move();
  } finally {
    isUnasked = before;
  }
}

type Purpose = { next: () => void; isAsked?: true };

/** What the present move leads on to. A record: a hook's closure would read a plain variable only when it runs. */
const present: { purpose?: Purpose } = {};

/**
 * Goes on once the move has closed its screens, and a browser's history has followed. Where a screen asks first, that is
 * when its user leaves, and never when the user stays.
 */
export function runAfterLeaving(next: () => void, move: () => void): void {
  const own: Purpose = { next };
  const stopListening = navigationRef.addListener('state', () => {
    stopListening();
    if (!own.isAsked) setTimeout(next);
  });
  present.purpose = own;
  move();
  present.purpose = undefined;
}

/** Whether something is being written on the route's screen, or on one inside it. */
export const hasUnsavedInput = ({ key = '', state }: OpenRoute): boolean =>
  !isUnasked && (writings.get(key)?.() || state?.routes.some(hasUnsavedInput)) === true;

/** One step back is the arrow, the back key, a swipe or the browser's button. The web's top bar closes several screens. */
const isOneStepBack = ({ type, payload }: NavigationAction) =>
  type !== 'NAVIGATE' && !(type === 'POP' && (payload as { count?: number } | undefined)?.count !== 1);

/** Whichever way a screen goes, what is being written on it is kept or asked about. */
export function useLeaveGuard({ isWriting, isSending = false, ask }: Guard): void {
  const navigation = useNavigation();
  const { key, name } = useRoute();
  const isWritingNow = useEffectEvent(() => isSending || isWriting());

  const mayGo = useEffectEvent((action: NavigationAction) => {
    const { purpose } = present;
    // The same action again: the navigator remembers whom it has asked.
    const move = () => navigation.dispatch(action);
    const leave = () => (purpose ? runAfterLeaving(purpose.next, move) : move());
    if (isSending || !ask(leave, !purpose && isOneStepBack(action))) return true;
    if (purpose) purpose.isAsked = true;
    // The question is about this screen, so it stands on this screen.
    const front = CommonActions.navigate(name, undefined, { merge: true, pop: true });
    if (!navigation.isFocused()) leaveWithoutConfirm(() => navigation.dispatch(front));
    return false;
  });

  useEffect(() => {
    writings.set(key, () => isWritingNow());
    return () => void writings.delete(key);
  }, [key]);

  useEffect(
    () =>
      navigation.addListener('beforeRemove', (removal) => {
        if (!isUnasked && !mayGo(removal.data.action)) removal.preventDefault();
      }),
    [navigation],
  );
}
