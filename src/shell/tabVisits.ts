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
 * Call this after a navigation with the old and the new state of the tabs. If the user has changed the tab, this does
 * two things. It stores which screens were open in the previous tab. And it leaves a single screen open in the new tab,
 * so that the back button leads directly to the previous tab. That is the screen with the given name, or else the one
 * that was last open in the tab.
 */
function updateVisitsAfterTabChange(before: Tabs, next: Tabs, screenName?: string): Tabs {
  if (next.index === before.index) return next;
  // `before` may lack the states of the stacks in the tabs. The root state has them.
  const rootState = getRootState();
  const tabs = rootState?.routes.find(({ state }) => state?.key === before.key)?.state ?? before;
  const previousTabStack = tabs.routes[before.index]!.state as NestedState;
  const newTabStack = tabs.routes[next.index]!.state as NestedState;

  const previousVisitIndex = next.history.length - 2; // The last visit is that of the new tab.
  const history = next.history.map((visit, index): Visit =>
    index === previousVisitIndex ? { ...visit, open: previousTabStack } : visit,
  );

  const screen = screenName
    ? newTabStack?.routes.find(({ name }) => name === screenName)
    : newTabStack?.routes.at(-1);
  const singleScreenStack = screen && { ...newTabStack, routes: [screen], index: 0 };
  return changeFocusedTab({ ...next, history }, { state: singleScreenStack });
}

/**
 * Counts the entries that a navigator has added to the browser's history: its screens or tab visits, and those of the
 * navigator inside the focused one.
 */
function countHistoryEntries(state: NestedState): number {
  if (!state) return 0;
  const { length } = state.history ?? state.routes;
  return length + countHistoryEntries(state.routes[state.index]!.state as NestedState);
}

/**
 * The browser's forward button restores an earlier navigation state as a whole. That state also contains the screens
 * below the restored one, as they were at that time. The user has gone back to these screens since, and may have
 * changed them. So this returns the restored state, but with the screens below as they are in the `current` state.
 */
export function updateScreensBelow(restored: NestedState, current: NestedState): NestedState {
  const leftRoute = current?.routes[current.index];
  const hasLeftRoute = leftRoute && restored?.routes[current.index]?.key === leftRoute.key;
  if (!restored || !hasLeftRoute) return restored;

  // The entries of the browser's history: a tab navigator has one for each visit of a tab, a stack one for each route.
  const currentVisits = current.history;
  const currentEntryCount = (currentVisits ?? current.routes).length;
  const addedEntries = (restored.history ?? restored.routes).slice(currentEntryCount);

  if (addedEntries.length === 0) {
    const isSameVisit =
      restored.history?.length === currentVisits?.length && restored.index === current.index;
    if (!isSameVisit) return restored;
    // Nothing is added in this navigator. So the forward button leads to a screen of the navigator inside `leftRoute`.
    const leftState = leftRoute.state as NestedState;
    const routes = restored.routes.map((route) =>
      route.key === leftRoute.key
        ? { ...route, state: updateScreensBelow(route.state as NestedState, leftState) }
        : route,
    );
    return { ...restored, routes };
  }

  // The user may jump forward over several entries. Some of them may be screens inside `leftRoute`, and only the
  // restored state has these.
  const restoredVisit = currentVisits && (restored.history?.[currentVisits.length - 1] as Visit | undefined);
  const restoredInside = restoredVisit?.open ?? (restored.routes[current.index]!.state as NestedState);
  const hasSkippedScreens =
    countHistoryEntries(restoredInside) > countHistoryEntries(leftRoute.state as NestedState);
  if (hasSkippedScreens) return restored;

  const isStack = !currentVisits;
  if (isStack) {
    const addedRoutes = addedEntries as typeof current.routes;
    return { ...restored, routes: [...current.routes, ...addedRoutes] };
  }

  // In a tab navigator, the tab that the user leaves now gets its current screens, also for a later return to this
  // visit.
  const leftVisit = { ...(currentVisits.at(-1) as Visit), open: leftRoute.state };
  const routes = restored.routes.map((tab, index) => {
    const isLeftTab = index === current.index && index !== restored.index;
    return isLeftTab ? leftRoute : tab;
  });
  return { ...restored, routes, history: [...currentVisits.slice(0, -1), leftVisit, ...addedEntries] };
}

/**
 * Creates the router of the tabs for the website. "Back" shows the previous tab, with the screens that were open in it.
 */
export const createTabRouter = <Action extends NavigationAction>(
  original: Router<Tabs, Action>,
): Partial<Router<Tabs, Action>> => ({
  getStateForAction(state, action, options) {
    const next = original.getStateForAction(state, action, options) as Tabs | null;
    if (!next || next.stale !== false) return next;
    if (action.type === 'GO_BACK') {
      const { open: storedStack } = next.history.at(-1) as Visit;
      if (!storedStack) return next;
      // The tab's parameters may name a screen. It would open again, so the parameters are removed.
      return changeFocusedTab(next, { params: undefined, state: storedStack });
    }
    const payload = action.payload as { params?: { screen?: string } } | undefined;
    return updateVisitsAfterTabChange(state, next, payload?.params?.screen);
  },
  getStateForRouteFocus: (state, key) =>
    updateVisitsAfterTabChange(state, original.getStateForRouteFocus(state, key)),
});
