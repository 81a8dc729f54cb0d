import type {
  NavigationAction,
  NavigationState,
  ParamListBase,
  Router,
  TabNavigationState,
} from '@react-navigation/native';

import { getRootState } from '@/core/navigation/navigation';

type Tabs = TabNavigationState<ParamListBase>;
type Open = NavigationState | undefined;
/** What was open in the tab when it was left. */
type Visit = Tabs['history'][number] & { open?: Open };

const changeFront = (tabs: Tabs, change: object): Tabs => ({
  ...tabs,
  routes: tabs.routes.map((tab, at) => (at === tabs.index ? { ...tab, ...change } : tab)),
});

/** A tab is entered with one screen alone, so that one press of back leads out again. */
function enter(before: Tabs, next: Tabs, name?: string): Tabs {
  if (next.index === before.index) return next;
  // The state itself may lack those of the stacks inside.
  const whole = getRootState()?.routes.find(({ state }) => state?.key === before.key)?.state;
  const [left, entered] = [before, next].map(({ index }) => (whole ?? before).routes[index]!.state as Open);
  const screen = name ? entered?.routes.find((one) => one.name === name) : entered?.routes.at(-1);
  const visits = next.history.map((visit, at): Visit =>
    at === next.history.length - 2 ? { ...visit, open: left } : visit,
  );
  return changeFront(
    { ...next, history: visits },
    { state: screen && { ...entered, routes: [screen], index: 0 } },
  );
}

const countSteps = (open: Open): number =>
  open ? (open.history ?? open.routes).length + countSteps(open.routes[open.index]!.state as Open) : 0;

/**
 * A browser's way forward restores all as it was then. What lies beneath may have changed on the way back, and stays as it
 * is now.
 */
export function keepBeneath(then: Open, now: Open): Open {
  const left = now?.routes[now.index];
  if (!then || !left || then.routes[now.index]?.key !== left.key) return then;
  const visits = now.history;
  const added = (then.history ?? then.routes).slice((visits ?? now.routes).length);
  if (added.length > 0) {
    // A jump has passed over what was opened in the screen that was left.
    const visitThen = visits && (then.history?.[visits.length - 1] as Visit | undefined);
    const openThen = visitThen?.open ?? (then.routes[now.index]!.state as Open);
    if (countSteps(openThen) > countSteps(left.state as Open)) return then;
    if (!visits) return { ...then, routes: [...now.routes, ...(added as typeof now.routes)] };
    const visit = { ...(visits.at(-1) as Visit), open: left.state };
    const routes = then.routes.map((tab, at) => (at === now.index && at !== then.index ? left : tab));
    return { ...then, routes, history: [...visits.slice(0, -1), visit, ...added] };
  }
  if (then.history?.length !== visits?.length || then.index !== now.index) return then;
  const routes = then.routes.map((one) =>
    one.key === left.key ? { ...one, state: keepBeneath(one.state as Open, left.state as Open) } : one,
  );
  return { ...then, routes };
}

/** The tabs of a browser: back shows the one before with all that was open in it. */
export const keepVisits = <Action extends NavigationAction>(
  original: Router<Tabs, Action>,
): Partial<Router<Tabs, Action>> => ({
  getStateForAction(state, action, options) {
    const next = original.getStateForAction(state, action, options) as Tabs | null;
    if (!next || next.stale !== false) return next;
    const { open } = next.history.at(-1) as Visit;
    // The tab's parameters would open the screen that they name once more.
    if (action.type === 'GO_BACK') return open ? changeFront(next, { params: undefined, state: open }) : next;
    return enter(
      state,
      next,
      (action.payload as { params?: { screen?: string } } | undefined)?.params?.screen,
    );
  },
  getStateForRouteFocus: (state, key) => enter(state, original.getStateForRouteFocus(state, key)),
});
