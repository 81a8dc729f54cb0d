import { CommonActions, useNavigation, useRoute, type NavigationAction } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { navigationRef } from './navigation';

/** Asks the user before a screen with unsaved input closes, whatever closes it: the back key, a link, a push. */

type Guard = {
  /** True if the screen has input that would be lost if the screen closed. */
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

/** Closes screens without asking the user about unsaved input. Used, for example, after a post was sent. */
export function leaveWithoutConfirm(navigateAway: () => void): void {
  const wereGuardsOff = areGuardsOff; // This call may run inside another one.
  areGuardsOff = true;
  try {
    navigateAway();
  } finally {
    areGuardsOff = wereGuardsOff;
  }
}

/** What `runAfterLeaving` does after it has closed screens, such as opening another screen. */
type NextStep = {
  run: () => void;
  /** Set if a screen asks the user whether to leave it. */
  waitsForUser?: true;
};

/**
 * Contains the next step while `runAfterLeaving` closes screens. `useLeaveGuard` must read it before it asks the user,
 * because it is empty afterwards. This is an object because the React Compiler would read a plain variable too late.
 */
const ongoingLeave: { nextStep?: NextStep } = {};

/**
 * Closes screens with `navigateAway`, and then calls `next`. If one of these screens has unsaved input, it asks the
 * user first. `next` is only called if the user agrees to leave.
 */
export function runAfterLeaving(next: () => void, navigateAway: () => void): void {
  const nextStep: NextStep = { run: next };
  const stopListening = navigationRef.addListener('state', () => {
    stopListening();
    // A screen is asking the user. If the user agrees to leave, `useLeaveGuard` calls `runAfterLeaving` again.
    if (nextStep.waitsForUser) return;
    setTimeout(next); // The browser's history changes a moment after the screens.
  });
  // During `navigateAway`, the closing screens may ask the user. `useLeaveGuard` then reads this next step.
  ongoingLeave.nextStep = nextStep;
  navigateAway();
  ongoingLeave.nextStep = undefined;
}

/** True if this screen has unsaved input, or if one of the screens nested inside it has. */
export function hasUnsavedInput({ key = '', state }: OpenRoute): boolean {
  if (areGuardsOff) return false;
  const checkInput = inputChecks.get(key);
  return checkInput?.() || state?.routes.some(hasUnsavedInput) || false;
}

/** True if the user goes back by one screen, for example with the back key. False if a link leads to another screen. */
function isGoingBackOneScreen({ type, payload }: NavigationAction): boolean {
  // A button in the website's top bar closes several screens at once: its `count` is higher than 1.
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
    // The same action again. It closes the screen now, because React Navigation has noted in it that the screen
    // was asked.
    const closeScreen = () => navigation.dispatch(closingAction);
    const leave = () => {
      if (nextStep) runAfterLeaving(nextStep.run, closeScreen);
      else closeScreen();
    };
    const isStepBack = !nextStep && isGoingBackOneScreen(closingAction);
    const isUserAsked = ask(leave, isStepBack);
    if (!isUserAsked) return false; // There is no unsaved input.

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
