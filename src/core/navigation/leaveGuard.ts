import { CommonActions, useNavigation, useRoute, type NavigationAction } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { navigationRef } from './navigation';

/**
 * Asks the user before a screen with unsaved input closes, whatever closes it: the back arrow or key, a swipe, the
 * browser's back button, a link, a push.
 */

type Guard = {
  /** True if the screen has input that would be lost. Other screens then open above this one, if they can. */
  hasUnsavedInput: () => boolean;
  /** True while the input is being sent. The user may then leave without a question, and a toast shows the result. */
  isSending?: boolean;
  /**
   * Asks the user, and returns true if it did. The screen then stays open until the user decides. Call `leave` to
   * continue to where the user wanted to go. `isStepBack` is false if a link or a push leads to another screen.
   */
  ask: (leave: () => void, isStepBack: boolean) => boolean;
};

type OpenRoute = { key?: string; state?: { routes: readonly OpenRoute[] } };

/** The guards of all open screens, by the key of their route. Each returns true if its screen has unsaved input. */
const inputChecks = new Map<string, () => boolean>();
let areGuardsOff = false;

/** Closes screens without a question. For navigation by the app itself, such as after a post was sent. */
export function leaveWithoutConfirm(navigateAway: () => void): void {
  const wereGuardsOff = areGuardsOff;
  areGuardsOff = true;
  try {
    navigateAway();
  } finally {
    areGuardsOff = wereGuardsOff;
  }
}

type NextStep = { run: () => void; isDelayed?: true };

/**
 * While `runAfterLeaving` closes screens, this contains its next step. It is an object, because the React Compiler
 * would read a plain variable too late: inside the callback `leave`, instead of before it.
 */
const current: { nextStep?: NextStep } = {};

/**
 * Closes screens with `navigateAway`, and calls `next` once they are closed and the browser's history has followed. If
 * a screen asks the user first, `next` is called when the user leaves, and not at all when the user stays.
 */
export function runAfterLeaving(next: () => void, navigateAway: () => void): void {
  const nextStep: NextStep = { run: next };
  const stopListening = navigationRef.addListener('state', () => {
    stopListening();
    if (!nextStep.isDelayed) setTimeout(next);
  });
  current.nextStep = nextStep;
  navigateAway();
  current.nextStep = undefined;
}

/** True if the route's screen has unsaved input, or a screen of its nested navigators. */
export const hasUnsavedInput = ({ key = '', state }: OpenRoute): boolean =>
  !areGuardsOff && (inputChecks.get(key)?.() || state?.routes.some(hasUnsavedInput)) === true;

/** True for the back arrow, the back key, a swipe and the browser's back button. */
function isOneStepBack({ type, payload }: NavigationAction): boolean {
  // The bar at the top of the website can close several screens at once.
  if (type === 'POP') return (payload as { count?: number } | undefined)?.count === 1;
  return type !== 'NAVIGATE';
}

/** Guards the screen of the calling component. */
export function useLeaveGuard({ hasUnsavedInput: isWriting, isSending = false, ask }: Guard): void {
  const navigation = useNavigation();
  const { key, name } = useRoute();
  const hasInput = useEffectEvent(() => isSending || isWriting());

  /** Returns true if the user was asked. The screen has to stay open then. */
  const askBeforeLeaving = useEffectEvent((action: NavigationAction) => {
    if (isSending) return false;
    const { nextStep } = current;
    // Dispatch the same action object: React Navigation notes in it which screens have been asked already.
    const navigateAway = () => navigation.dispatch(action);
    const leave = () => (nextStep ? runAfterLeaving(nextStep.run, navigateAway) : navigateAway());
    const isAsked = ask(leave, !nextStep && isOneStepBack(action));
    if (!isAsked) return false;

    if (nextStep) nextStep.isDelayed = true;
    // The dialog belongs to this screen. If other screens cover it, close them.
    const showThisScreen = CommonActions.navigate(name, undefined, { merge: true, pop: true });
    if (!navigation.isFocused()) leaveWithoutConfirm(() => navigation.dispatch(showThisScreen));
    return true;
  });

  useEffect(() => {
    inputChecks.set(key, () => hasInput());
    return () => void inputChecks.delete(key);
  }, [key]);

  useEffect(
    () =>
      navigation.addListener('beforeRemove', (removal) => {
        if (!areGuardsOff && askBeforeLeaving(removal.data.action)) removal.preventDefault();
      }),
    [navigation],
  );
}
