import type {
  NavigationAction,
  NavigationState,
  ParamListBase,
  Router,
  TabNavigationState,
} from '@react-navigation/native';

import { getRootState } from '@/core/navigation/navigation';

// On the website, the back button returns to the previous tab, and shows the screens that were open in that tab.
// React Navigation only remembers in which order the user has visited the tabs, but not their screens. So this file
// stores the screens of a tab when the user leaves it.

type Tabs = TabNavigationState<ParamListBase>;
/** The state of a navigator inside a screen or tab. Undefined until it has rendered. */
type NestedState = NavigationState | undefined;
/** One visit of a tab. `open` is the state of the tab's stack at the time when the user left the tab. */
type Visit = Tabs['history'][number] & { open?: NestedState };

const changeFocusedTab = (tabs: Tabs, changes: object): Tabs => ({
  ...tabs,
  routes: tabs.routes.map((tab, index) => (index === tabs.index ? { ...tab, ...changes } : tab)),
});

/** Returns the stack of a tab with only one of its screens: the one with the given name, or else the last one. */
function leaveOneScreenOpen(stack: NestedState, screenName?: string): NestedState {
  const screen = screenName ? stack?.routes.find(({ name }) => name === screenName) : stack?.routes.at(-1);
  return stack && screen && { ...stack, routes: [screen], index: 0 };
}

/**
 * If the user has opened another tab, this stores which screens were open in the previous tab. Call it after each
 * navigation, with the old and the new state of the tabs.
 */
function updateVisitsAfterTabChange(before: Tabs, next: Tabs, screenName?: string): Tabs {
  if (next.index === before.index) return next;
  // `before` may lack the states of the stacks in the tabs. The root state has them.
  const rootState = getRootState();
  const tabs = rootState?.routes.find(({ state }) => state?.key === before.key)?.state ?? before;
  const previousTabStack = tabs.routes[before.index]!.state as NestedState;
  const newTabStack = tabs.routes[next.index]!.state as NestedState;

  const previousVisitIndex = next.history.length - 2; // The last visit is the one that begins now.
  const history = next.history.map((visit, index): Visit =>
    index === previousVisitIndex ? { ...visit, open: previousTabStack } : visit,
  );
  // With only one open screen in the new tab, the back button leads directly to the previous tab.
  return changeFocusedTab({ ...next, history }, { state: leaveOneScreenOpen(newTabStack, screenName) });
}

/** Counts the entries that a navigator and its focused nested navigator have added to the browser's history. */
function countHistoryEntries(state: NestedState): number {
  if (!state) return 0;
  const { length } = state.history ?? state.routes;
  return length + countHistoryEntries(state.routes[state.index]!.state as NestedState);
}

/**
 * Does the same as `replaceOutdatedScreens`, but inside `currentRoute`. Called if the forward button only leads to
 * another screen inside that route.
 */
function replaceOutdatedScreensInside(
  currentRoute: NavigationState['routes'][number],
  restored: NavigationState,
  current: NavigationState,
): NavigationState {
  const isSameVisit =
    restored.history?.length === current.history?.length && restored.index === current.index;
  if (!isSameVisit) return restored;
  const currentScreens = currentRoute.state as NestedState;
  const routes = restored.routes.map((route) =>
    route.key === currentRoute.key
      ? { ...route, state: replaceOutdatedScreens(route.state as NestedState, currentScreens) }
      : route,
  );
  return { ...restored, routes };
}

/**
 * True if the user has jumped forward over several history entries, and some of them are screens inside the current tab
 * or nested stack.
 */
function hasSkippedNestedScreens(restored: NavigationState, current: NavigationState): boolean {
  const visits = current.history; // Undefined if this is a stack.
  const restoredVisit = visits && (restored.history?.[visits.length - 1] as Visit | undefined);
  const restoredScreens = restoredVisit?.open ?? (restored.routes[current.index]!.state as NestedState);
  const currentScreens = current.routes[current.index]!.state as NestedState;
  return countHistoryEntries(restoredScreens) > countHistoryEntries(currentScreens);
}

/** Returns the restored tabs, but with the current screens of the tab that the user leaves. */
function keepScreensOfPreviousTab(
  restored: NavigationState,
  current: NavigationState,
  currentVisits: unknown[],
  addedVisits: unknown[],
): NavigationState {
  const previousTab = current.routes[current.index]!;
  // Store the screens in the visit as well. The back button restores them from there.
  const previousVisit = { ...(currentVisits.at(-1) as Visit), open: previousTab.state };
  const routes = restored.routes.map((tab, index) => {
    const isPreviousTab = index === current.index && index !== restored.index;
    return isPreviousTab ? previousTab : tab;
  });
  return { ...restored, routes, history: [...currentVisits.slice(0, -1), previousVisit, ...addedVisits] };
}

/**
 * The browser's forward button restores an old navigation state, such as [home, old post, comment]. But the screens
 * below the last one may have changed since: [home, post]. So this takes them from the current state, and returns
 * [home, post, comment].
 */
export function replaceOutdatedScreens(restored: NestedState, current: NestedState): NestedState {
  const currentRoute = current?.routes[current.index];
  const isInRestoredState = currentRoute && restored?.routes[current.index]?.key === currentRoute.key;
  if (!restored || !isInRestoredState) return restored;

  // Each visit of a tab has an entry in the browser's history. In a stack, each route has one.
  const currentVisits = current.history; // Undefined if this is a stack.
  const currentEntries = currentVisits ?? current.routes;
  const restoredEntries = restored.history ?? restored.routes;
  const addedEntries = restoredEntries.slice(currentEntries.length);

  if (addedEntries.length === 0) return replaceOutdatedScreensInside(currentRoute, restored, current);
  // The current state lacks the skipped screens, so the restored state must stay as it is.
  if (hasSkippedNestedScreens(restored, current)) return restored;
  if (currentVisits) return keepScreensOfPreviousTab(restored, current, currentVisits, addedEntries);
  const addedRoutes = addedEntries as typeof current.routes;
  return { ...restored, routes: [...current.routes, ...addedRoutes] };
}

/** Creates the website's router for the tabs. When the user goes back to a tab, its former screens are open again. */
export const createTabRouter = <Action extends NavigationAction>(
  original: Router<Tabs, Action>,
): Partial<Router<Tabs, Action>> => ({
  getStateForAction(state, action, options) {
    const next = original.getStateForAction(state, action, options) as Tabs | null;
    const isIncomplete = next?.stale !== false; // React Navigation still has to complete the state.
    if (!next || isIncomplete) return next;
    if (action.type === 'GO_BACK') {
      const { open: storedStack } = next.history.at(-1) as Visit;
      if (!storedStack) return next;
      // Remove the tab's parameters. They may contain the name of a screen, and would open that screen again.
      return changeFocusedTab(next, { params: undefined, state: storedStack });
    }
    const payload = action.payload as { params?: { screen?: string } } | undefined;
    return updateVisitsAfterTabChange(state, next, payload?.params?.screen);
  },
  getStateForRouteFocus: (state, key) =>
    updateVisitsAfterTabChange(state, original.getStateForRouteFocus(state, key)),
});
