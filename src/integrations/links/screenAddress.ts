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
 * Finds the focused screen inside a route. The route can be a navigator with further routes, or already the screen.
 * Leave out `outerNavigatorNames`: the function uses it only when it calls itself for an inner route.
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

/** Returns the focused route. If this is the second page of the sign-up, returns the first page instead. */
function getFocusedOrFirstSignUpRoute({ routes, index = routes.length - 1 }: State): OpenRoute {
  const focusedRoute = routes[index]!;
  // The address is for a reload. That clears the form of the sign-up, so the user has to begin with the first page
  // again.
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
  // A path contains only the values, without names: "car-match/12/34". If the first is missing, the second would
  // take its place. So leave out all parameters after a missing one.
  const presentNames = firstMissing < 0 ? names : names.slice(0, firstMissing);
  return Object.fromEntries(presentNames.map((name) => [name, params[name]]));
}

/** Returns only the parameters that an address of this screen may contain, as pairs of name and value. */
const filterAllowedParams = ({ path, query }: LinkPath, params: Params) =>
  Object.entries(params).filter(([name]) => query.includes(name) || getPathParamNames(path).includes(name));

/** Picks the parameters for the query of the screen's address: all allowed parameters that are not in its path. */
function pickQueryParams(linkPath: LinkPath, params: Params, pathParams: Params): Record<string, string> {
  // The home always has the same address, without a query. By this address, React Navigation finds it in the history.
  if (linkPath.route === RECOMMEND) return {};
  const maskedParams = maskSecrets(params) as Params;
  const queryParams = filterAllowedParams(linkPath, maskedParams).filter(([name, value]) => {
    const isSecret = value !== params[name]; // `maskSecrets` has changed the value.
    // Leave out `false`. An address contains only text, and after a reload the text "false" would count as true.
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
 * Returns the value of a parameter in an address, or undefined if the screen doesn't know this value. `parsedValue` is
 * the value that React Navigation has found.
 */
function readParam(linkPath: LinkPath, name: string, parsedValue: unknown, address: string): unknown {
  // React Navigation returns an array if the query contains the name twice. Then use only the first value.
  const isRepeated = Array.isArray(parsedValue);
  const value = (isRepeated ? null : parsedValue) ?? getParamValueByName(name, address) ?? undefined;
  const knownValues = linkPath.choices?.[name];
  const isKnown = !knownValues || knownValues.includes(value);
  return isKnown ? value : undefined;
}

/** Returns a navigation state with the screen for an address. The screen only gets the parameters from `LINK_PATHS`. */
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
  // React Navigation would show `route.path` in the address bar, with the secrets. Without this field, it shows the
  // result of `getScreenAddress`, which contains none.
  const hasSecrets = maskSecrets(path) !== path;
  if (hasSecrets) delete route.path;
  return state;
};
