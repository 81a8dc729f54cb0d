import type {
  NavigationAction,
  NavigationState,
  ParamListBase,
  Router,
  TabNavigationState,
} from '@react-navigation/native';

import { getRootState } from '@/core/navigation/navigation';

// On the website the back button returns to the previous tab, with the screens that were open in it. React Navigation
// only remembers in which order the tabs were visited. So this file also stores which screens were open in a tab when
// the user left it.

type Tabs = TabNavigationState<ParamListBase>;
/** The state of a navigator inside a screen or tab. Undefined until it has rendered. */
type NestedState = NavigationState | undefined;
/** An item of the tabs' history. `open` is the state of the stack in this tab when the user left the tab. */
type Visit = Tabs['history'][number] & { open?: NestedState };

const changeFocusedTab = (tabs: Tabs, changes: object): Tabs => ({
  ...tabs,
  routes: tabs.routes.map((tab, index) => (index === tabs.index ? { ...tab, ...changes } : tab)),
});

/**
 * Completes a change of tab from `before` to `next`. The new tab shows a single screen, so that one press of back leads
 * to the previous tab. That is the screen with this name, or else the one that was last open in the tab.
 */
function enterTab(before: Tabs, next: Tabs, screenName?: string): Tabs {
  if (next.index === before.index) return next;
  // `before` may lack the states of the stacks in the tabs. The root state has them.
  const rootState = getRootState();
  const tabs = rootState?.routes.find(({ state }) => state?.key === before.key)?.state ?? before;
  const leftStack = tabs.routes[before.index]!.state as NestedState;
  const enteredStack = tabs.routes[next.index]!.state as NestedState;
  const screen = screenName
    ? enteredStack?.routes.find(({ name }) => name === screenName)
    : enteredStack?.routes.at(-1);

  const leftVisitIndex = next.history.length - 2; // The last visit is that of the new tab.
  const history = next.history.map((visit, index): Visit =>
    index === leftVisitIndex ? { ...visit, open: leftStack } : visit,
  );
  const newStack = screen && { ...enteredStack, routes: [screen], index: 0 };
  return changeFocusedTab({ ...next, history }, { state: newStack });
}

/** Counts the screens or tab visits in a state, with those in the focused screen's own navigator. */
function countSteps(state: NestedState): number {
  if (!state) return 0;
  const { length } = state.history ?? state.routes;
  return length + countSteps(state.routes[state.index]!.state as NestedState);
}

/**
 * The browser's forward button restores the whole navigation state of an earlier time. The screens below the restored
 * one may have changed since then, because the user had gone back to them. This returns the restored state with these
 * screens as they are now.
 */
export function keepScreensBelow(restored: NestedState, current: NestedState): NestedState {
  const leftRoute = current?.routes[current.index];
  if (!restored || !leftRoute || restored.routes[current.index]?.key !== leftRoute.key) return restored;

  // A tab navigator has a history of visits, a stack only has its routes.
  const visits = current.history;
  const addedSteps = (restored.history ?? restored.routes).slice((visits ?? current.routes).length);

  if (addedSteps.length === 0) {
    const isSameVisit = restored.history?.length === visits?.length && restored.index === current.index;
    if (!isSameVisit) return restored;
    // Nothing was added at this level, so the forward button leads to a screen inside the focused one.
    const routes = restored.routes.map((route) =>
      route.key === leftRoute.key
        ? { ...route, state: keepScreensBelow(route.state as NestedState, leftRoute.state as NestedState) }
        : route,
    );
    return { ...restored, routes };
  }

  // The user may jump forward over several entries. If some of them were opened inside the screen that is left now,
  // only the restored state has them.
  const restoredVisit = visits && (restored.history?.[visits.length - 1] as Visit | undefined);
  const restoredInside = restoredVisit?.open ?? (restored.routes[current.index]!.state as NestedState);
  const hasSkippedScreens = countSteps(restoredInside) > countSteps(leftRoute.state as NestedState);
  if (hasSkippedScreens) return restored;

  if (!visits) return { ...restored, routes: [...current.routes, ...(addedSteps as typeof current.routes)] };
  const leftVisit = { ...(visits.at(-1) as Visit), open: leftRoute.state };
  const routes = restored.routes.map((tab, index) => {
    const isLeftTab = index === current.index && index !== restored.index;
    return isLeftTab ? leftRoute : tab;
  });
  return { ...restored, routes, history: [...visits.slice(0, -1), leftVisit, ...addedSteps] };
}

/** The router of the tabs on the website: back shows the previous tab with all that was open in it. */
export const restoreTabsOnBack = <Action extends NavigationAction>(
  original: Router<Tabs, Action>,
): Partial<Router<Tabs, Action>> => ({
  getStateForAction(state, action, options) {
    const next = original.getStateForAction(state, action, options) as Tabs | null;
    if (!next || next.stale !== false) return next;
    if (action.type === 'GO_BACK') {
      const { open } = next.history.at(-1) as Visit;
      // The tab's parameters may name a screen, which would be opened again. So they are removed.
      return open ? changeFocusedTab(next, { params: undefined, state: open }) : next;
    }
    const payload = action.payload as { params?: { screen?: string } } | undefined;
    return enterTab(state, next, payload?.params?.screen);
  },
  getStateForRouteFocus: (state, key) => enterTab(state, original.getStateForRouteFocus(state, key)),
});
