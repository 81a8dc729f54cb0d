import {
  findFocusedRoute,
  getPathFromState,
  getStateFromPath,
  type NavigationState,
  type PartialState,
} from '@react-navigation/native';

import { addQueryParams } from '@/core/api/urlParts';
import { maskSecrets } from '@/core/errors/maskSecrets';
import { RECOMMEND, SIGN_UP_SECOND } from '@/core/navigation/routeNames';
import { getParamValueByName } from '@/core/utils';

import { LINK_PATHS, pathConfig, type LinkPath } from './linkPaths';

// Converts a screen to the address that the browser shows for it, and an address back to its screen. Links to screens
// have the same form. `LINK_PATHS` says which address belongs to which screen, and which parameters it may contain.

type State = NavigationState | Omit<PartialState<NavigationState>, 'stale'>;
type OpenRoute = State['routes'][number];
type Params = Record<string, unknown>;
type ScreenLocation = {
  /** The names of the routes from the outermost navigator down to the screen. */
  names: string[];
  /** The parameters of the screen. */
  params: Params;
};

/**
 * Finds the focused screen inside a route, which is a navigator or already the screen itself. Only the recursive calls
 * pass `outerNavigatorNames`: the names of the navigators around the route.
 */
export function findFocusedScreen(
  route: OpenRoute,
  outerNavigatorNames: readonly string[] = [],
): ScreenLocation {
  const names = [...outerNavigatorNames, route.name];
  if (route.state) return findFocusedScreen(getFocusedOrFirstSignUpRoute(route.state), names);
  const params = (route.params ?? {}) as Params;
  if (typeof params.screen !== 'string') return { names, params }; // The route is the screen itself.
  // The route is a navigator that has not rendered yet. Its parameters name the screen that it will show.
  return findFocusedScreen({ name: params.screen, params: params.params as Params | undefined }, names);
}

/** Returns the focused route, but for the second page of the sign-up the first one. */
function getFocusedOrFirstSignUpRoute({ routes, index = routes.length - 1 }: State): OpenRoute {
  const focusedRoute = routes[index]!;
  // A reload clears the form of the sign-up, so the user has to begin with the first page again.
  const firstSignUpPage = focusedRoute.name === SIGN_UP_SECOND ? routes[index - 1] : undefined;
  return firstSignUpPage ?? focusedRoute;
}

const isPrimitive = (value: unknown) => ['string', 'number', 'boolean'].includes(typeof value);

/** Returns the names of the parameters in a path: ["id"] for "car/:id?". */
const getPathParamNames = (path: string) =>
  path
    .split('/')
    .filter((segment) => segment.startsWith(':'))
    .map((segment) => segment.replace(/[:?]/g, ''));

/** Picks the parameters that the path of the screen's address contains, such as "id" for "car/:id?". */
function pickPathParams(path: string, params: Params): Params {
  const names = getPathParamNames(path);
  const firstMissing = names.findIndex((name) => !isPrimitive(params[name]) || params[name] === '');
  // In an address, only the order says which parameter is which. So after a missing one, the others are left out, too.
  const presentNames = firstMissing < 0 ? names : names.slice(0, firstMissing);
  return Object.fromEntries(presentNames.map((name) => [name, params[name]]));
}

/** Returns only the parameters that an address of this screen may contain, as pairs of name and value. */
const filterAllowedParams = ({ path, query }: LinkPath, params: Params) =>
  Object.entries(params).filter(([name]) => query.includes(name) || getPathParamNames(path).includes(name));

/** Picks the parameters for the query of the screen's address: all allowed parameters that are not in its path. */
function pickQueryParams(linkPath: LinkPath, params: Params, pathParams: Params): Record<string, string> {
  // Going back to the home must always work. React Navigation finds the home in the browser's history by its exact
  // address. So the address of the home never has a query.
  if (linkPath.route === RECOMMEND) return {};
  const maskedParams = maskSecrets(params) as Params;
  const queryParams = filterAllowedParams(linkPath, maskedParams).filter(([name, value]) => {
    const isSecret = value !== params[name]; // `maskSecrets` has changed it.
    // Leave out `false`: after a reload it would be the text "false", which counts as true.
    return !(name in pathParams) && isPrimitive(value) && value !== false && !isSecret;
  });
  return Object.fromEntries(queryParams.map(([name, value]) => [name, String(value)]));
}

/** Creates a navigation state in which the screen is open inside its navigators. */
function createScreenState({ navigators, route }: LinkPath, params: Params): PartialState<NavigationState> {
  return navigators.reduceRight<PartialState<NavigationState>>(
    (innerState, name) => ({ routes: [{ name, state: innerState }] }),
    { routes: [{ name: route, params }] },
  );
}

/** Returns the address of the focused screen. The browser shows it, and opens the screen again after a reload. */
export function getScreenAddress(state: State): string {
  const { names, params } = findFocusedScreen(getFocusedOrFirstSignUpRoute(state));
  const linkPath = LINK_PATHS.find(({ navigators, route }) => [...navigators, route].join() === names.join());
  if (!linkPath) return `/${names.join('/')}`;
  // Browsers store addresses, and users share them. So they must not contain tokens or other secrets.
  const pathParams = pickPathParams(linkPath.path, maskSecrets(params) as Params);
  const address = getPathFromState(createScreenState(linkPath, pathParams), pathConfig);
  return addQueryParams(address, pickQueryParams(linkPath, params, pathParams));
}

/**
 * Returns the value of a parameter in an address. `parsedValue` is the value that React Navigation has found. Returns
 * undefined if the screen doesn't know this value.
 */
function readParam(linkPath: LinkPath, name: string, parsedValue: unknown, address: string): unknown {
  // If the query has the same name twice, React Navigation returns an array. Then read the first value from the
  // address.
  const singleValue = Array.isArray(parsedValue) ? null : parsedValue;
  const value = singleValue ?? getParamValueByName(name, address) ?? undefined;
  const isUnknownChoice = linkPath.choices?.[name]?.includes(value) === false;
  return isUnknownChoice ? undefined : value;
}

/** Returns a navigation state with the screen for an address. Only parameters that `LINK_PATHS` lists are passed on. */
export const getStateFromScreenAddress: typeof getStateFromPath = (path, options) => {
  const state = getStateFromPath(path, options);
  const route = state && (findFocusedRoute(state) as { name: string; params?: Params; path?: string });
  const linkPath = LINK_PATHS.find((each) => each.route === route?.name);
  if (!route || !linkPath) return state;
  if (route.params) {
    const allowedParams = filterAllowedParams(linkPath, route.params);
    route.params = Object.fromEntries(
      allowedParams.map(([name, value]) => [name, readParam(linkPath, name, value, path)]),
    );
  }
  // React Navigation shows `route.path` in the address bar. Without this field it calls `getScreenAddress`, which
  // leaves out secrets.
  const hasSecrets = maskSecrets(path) !== path;
  if (hasSecrets) delete route.path;
  return state;
};
