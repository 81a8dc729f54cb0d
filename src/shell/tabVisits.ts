import type {
  NavigationAction,
  NavigationState,
  ParamListBase,
  Router,
  TabNavigationState,
} from '@react-navigation/native';

import { getRootState } from '@/core/navigation/navigation';

// On the website, the back button returns to the previous tab and shows the screens that were open in that tab. React
// Navigation only remembers in which order the user has visited the tabs. So this file also stores, for each visit,
// which screens were open in the tab when the user left it.

type Tabs = TabNavigationState<ParamListBase>;
/** The state of a navigator inside a screen or tab. Undefined until it has rendered. */
type NestedState = NavigationState | undefined;
/** One visit of a tab. `open` is the state of the tab's stack at the time when the user left the tab. */
type Visit = Tabs['history'][number] & { open?: NestedState };

const changeFocusedTab = (tabs: Tabs, changes: object): Tabs => ({
  ...tabs,
  routes: tabs.routes.map((tab, index) => (index === tabs.index ? { ...tab, ...changes } : tab)),
});

/**
 * Call this after a navigation with the old and the new state of the tabs. If the user has changed the tab, this stores
 * which screens were open in the previous tab.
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

  // Leave only one screen open in the new tab, so that the back button leads directly to the previous tab.
  const screen = screenName
    ? newTabStack?.routes.find(({ name }) => name === screenName)
    : newTabStack?.routes.at(-1);
  const singleScreenStack = screen && { ...newTabStack, routes: [screen], index: 0 };
  return changeFocusedTab({ ...next, history }, { state: singleScreenStack });
}

/** Counts the entries that a navigator and its focused nested navigator have added to the browser's history. */
function countHistoryEntries(state: NestedState): number {
  if (!state) return 0;
  const { length } = state.history ?? state.routes;
  return length + countHistoryEntries(state.routes[state.index]!.state as NestedState);
}

/**
 * Like `keepCurrentScreensBelow`, if the forward button leads to a screen of the navigator inside `currentRoute`. Only
 * the state of that navigator has to be updated then.
 */
function keepCurrentScreensInside(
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
      ? { ...route, state: keepCurrentScreensBelow(route.state as NestedState, currentScreens) }
      : route,
  );
  return { ...restored, routes };
}

/**
 * The browser's forward button restores an earlier navigation state as a whole, such as [home, old post, comment]. The
 * screens below the restored one may have changed since, so they are taken from the current state: [home, post]. The
 * result is [home, post, comment].
 */
export function keepCurrentScreensBelow(restored: NestedState, current: NestedState): NestedState {
  const currentRoute = current?.routes[current.index];
  const isInRestoredState = currentRoute && restored?.routes[current.index]?.key === currentRoute.key;
  if (!restored || !isInRestoredState) return restored;

  // The entries of the browser's history: a tab navigator has one for each visit of a tab, a stack one for each route.
  const currentVisits = current.history;
  const currentEntryCount = (currentVisits ?? current.routes).length;
  const addedEntries = (restored.history ?? restored.routes).slice(currentEntryCount);

  if (addedEntries.length === 0) return keepCurrentScreensInside(currentRoute, restored, current);

  // The user may have jumped forward over several entries. If some of them are screens inside `currentRoute`, only the
  // restored state has them.
  const restoredVisit = currentVisits && (restored.history?.[currentVisits.length - 1] as Visit | undefined);
  const restoredScreens = restoredVisit?.open ?? (restored.routes[current.index]!.state as NestedState);
  const currentScreens = currentRoute.state as NestedState;
  const hasSkippedScreens = countHistoryEntries(restoredScreens) > countHistoryEntries(currentScreens);
  if (hasSkippedScreens) return restored;

  const isStack = !currentVisits;
  if (isStack) {
    const addedRoutes = addedEntries as typeof current.routes;
    return { ...restored, routes: [...current.routes, ...addedRoutes] };
  }

  // The user leaves the current tab. Store its screens in the visit, for the way back.
  const currentVisit = { ...(currentVisits.at(-1) as Visit), open: currentRoute.state };
  const routes = restored.routes.map((tab, index) => {
    const isTabBeingLeft = index === current.index && index !== restored.index;
    return isTabBeingLeft ? currentRoute : tab;
  });
  return { ...restored, routes, history: [...currentVisits.slice(0, -1), currentVisit, ...addedEntries] };
}

/** Creates the router of the tabs for the website. "Back" shows the previous tab with the screens that were open. */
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
      // The tab's parameters may name a screen, and would open it again.
      return changeFocusedTab(next, { params: undefined, state: storedStack });
    }
    const payload = action.payload as { params?: { screen?: string } } | undefined;
    return updateVisitsAfterTabChange(state, next, payload?.params?.screen);
  },
  getStateForRouteFocus: (state, key) =>
    updateVisitsAfterTabChange(state, original.getStateForRouteFocus(state, key)),
});
