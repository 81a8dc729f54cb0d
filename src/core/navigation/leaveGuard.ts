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

/** One function for each guarded screen, by the key of its route. It returns true if the screen has unsaved input. */
const inputChecks = new Map<string, () => boolean>();
let areGuardsOff = false;

/**
 * Runs a function that closes screens, and asks no questions about unsaved input meanwhile. For navigation by the app
 * itself, such as after a post was sent.
 */
export function leaveWithoutConfirm(navigateAway: () => void): void {
  const wereGuardsOff = areGuardsOff;
  areGuardsOff = true;
  try {
    navigateAway();
  } finally {
    areGuardsOff = wereGuardsOff;
  }
}

/**
 * What `runAfterLeaving` calls in the end. `waitsForUser` is set if a screen has asked the user whether to leave it.
 */
type NextStep = { run: () => void; waitsForUser?: true };

/**
 * While `runAfterLeaving` closes screens, this contains its next step. This is an object, because the React Compiler
 * would read a plain variable too late: inside the callback `leave`, instead of before it.
 */
const ongoingLeave: { nextStep?: NextStep } = {};

/**
 * Closes screens with `navigateAway`, and calls `next` once they are closed and the browser's history has followed. If
 * a screen asks the user first, `next` is called when the user leaves, and not at all when the user stays.
 */
export function runAfterLeaving(next: () => void, navigateAway: () => void): void {
  const nextStep: NextStep = { run: next };
  const stopListening = navigationRef.addListener('state', () => {
    stopListening();
    if (!nextStep.waitsForUser) setTimeout(next);
  });
  // The guards of the closing screens read this.
  ongoingLeave.nextStep = nextStep;
  navigateAway();
  ongoingLeave.nextStep = undefined;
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

/** If the screen of the calling component has unsaved input, this asks the user before the screen closes. */
export function useLeaveGuard(guard: Guard): void {
  const { isSending = false, ask } = guard;
  const navigation = useNavigation();
  const { key, name } = useRoute();
  const hasInput = useEffectEvent(() => isSending || guard.hasUnsavedInput());

  /**
   * Asks the user about the unsaved input, if there is any. Returns true if it did: the screen then has to stay open
   * until the user decides. `action` is the navigation that would close the screen.
   */
  const askBeforeLeaving = useEffectEvent((action: NavigationAction) => {
    if (isSending) return false;
    // If `runAfterLeaving` closes the screen, its next step has to wait for the user's decision as well.
    const { nextStep } = ongoingLeave;
    // This dispatches the same action object again: React Navigation notes in it which screens have been asked already.
    const navigateAway = () => navigation.dispatch(action);
    const leave = () => (nextStep ? runAfterLeaving(nextStep.run, navigateAway) : navigateAway());
    const isStepBack = !nextStep && isOneStepBack(action);
    const isAsked = ask(leave, isStepBack);
    if (!isAsked) return false;

    if (nextStep) nextStep.waitsForUser = true;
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
