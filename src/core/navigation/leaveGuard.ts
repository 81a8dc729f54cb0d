import { CommonActions, useNavigation, useRoute, type NavigationAction } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { navigationRef } from './navigation';

/** Asks the user before a screen with unsaved input closes, whatever closes it: the back key, a link, a push. */

type Guard = {
  /** True if the screen has input that would be lost. Links then open other screens above it, if possible. */
  hasUnsavedInput: () => boolean;
  /** True while the input is being sent. The user may then leave without a question, and a toast shows the result. */
  isSending?: boolean;
  /**
   * Opens a dialog that asks the user, and calls `leave` if the user agrees. Returns false if there is nothing to ask.
   * `isStepBack` is false if a link or a push leads to another screen.
   */
  ask: (leave: () => void, isStepBack: boolean) => boolean;
};

type OpenRoute = { key?: string; state?: { routes: readonly OpenRoute[] } };

/** One function for each guarded screen, by the key of its route. It returns true if the screen has unsaved input. */
const inputChecks = new Map<string, () => boolean>();
let areGuardsOff = false;

/** Closes screens without a question about unsaved input. For the app itself, such as after a post was sent. */
export function leaveWithoutConfirm(navigateAway: () => void): void {
  const wereGuardsOff = areGuardsOff;
  areGuardsOff = true;
  try {
    navigateAway();
  } finally {
    areGuardsOff = wereGuardsOff;
  }
}

/** What has to happen after screens were closed, such as opening another one. */
type NextStep = {
  run: () => void;
  /** Set if a screen asks the user whether to leave it. */
  waitsForUser?: true;
};

/**
 * Contains the next step while `runAfterLeaving` closes screens. `useLeaveGuard` reads it before it asks the user.
 * With a plain variable instead of this object, the React Compiler would delay that read until the user has
 * answered. By then, the variable would be empty again, and the next step would be lost.
 */
const ongoingLeave: { nextStep?: NextStep } = {};

/**
 * Closes screens with `navigateAway`, and calls `next` after that. If a screen asks the user first, and the user stays,
 * `next` is not called.
 */
export function runAfterLeaving(next: () => void, navigateAway: () => void): void {
  const nextStep: NextStep = { run: next };
  const stopListening = navigationRef.addListener('state', () => {
    stopListening();
    // If the user agrees to leave, `useLeaveGuard` calls `runAfterLeaving` again, with the same next step.
    if (nextStep.waitsForUser) return;
    setTimeout(next); // The browser's history changes a moment after the screens.
  });
  // `navigateAway` runs the guards of the closing screens, which read this.
  ongoingLeave.nextStep = nextStep;
  navigateAway();
  ongoingLeave.nextStep = undefined;
}

/** True if the route's screen has unsaved input, or a screen of its nested navigators. */
export function hasUnsavedInput({ key = '', state }: OpenRoute): boolean {
  if (areGuardsOff) return false;
  const checkInput = inputChecks.get(key);
  return checkInput?.() || state?.routes.some(hasUnsavedInput) || false;
}

/** True if the user goes back to the previous screen: with the back arrow or key, a swipe or the browser's button. */
function isGoingBackOneScreen({ type, payload }: NavigationAction): boolean {
  // A button in the bar of the website closes several screens at once.
  if (type === 'POP') return (payload as { count?: number } | undefined)?.count === 1;
  return type !== 'NAVIGATE';
}

/** If the screen of the calling component has unsaved input, this asks the user before the screen closes. */
export function useLeaveGuard(guard: Guard): void {
  const { isSending = false, ask } = guard;
  const navigation = useNavigation();
  const { key, name } = useRoute();
  const hasInput = useEffectEvent(() => isSending || guard.hasUnsavedInput());

  /** Called when an action would close the screen. Returns true if the screen has to stay open and ask the user. */
  const askBeforeLeaving = useEffectEvent((closingAction: NavigationAction) => {
    if (isSending) return false;
    const { nextStep } = ongoingLeave; // Set if `runAfterLeaving` closes the screen.
    // React Navigation has noted in this action that the screen was asked already. So it isn't asked again.
    const closeScreen = () => navigation.dispatch(closingAction);
    const leave = () => {
      if (nextStep) runAfterLeaving(nextStep.run, closeScreen);
      else closeScreen();
    };
    const isStepBack = !nextStep && isGoingBackOneScreen(closingAction);
    const isUserAsked = ask(leave, isStepBack);
    if (!isUserAsked) return false;

    if (nextStep) nextStep.waitsForUser = true;
    // If other screens cover this one, close them, so that the user sees what the question is about.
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
