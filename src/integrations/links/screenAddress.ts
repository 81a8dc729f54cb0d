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

// Converts between screens and the addresses that the browser shows for them. Links have the same form. `LINK_PATHS`
// says which address belongs to which screen, and which parameters it may contain.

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
 * Finds the focused screen inside a route, which may be a navigator. `outerNames` are the navigators around the route.
 */
export function locateScreen(route: OpenRoute, outerNames: readonly string[] = []): ScreenLocation {
  const names = [...outerNames, route.name];
  if (route.state) return locateScreen(getFocusedRoute(route.state), names);
  const params = (route.params ?? {}) as Params;
  // Until a navigator has rendered, it has no state. The screen that it will show is in its parameters then.
  if (typeof params.screen !== 'string') return { names, params };
  return locateScreen({ name: params.screen, params: params.params as Params | undefined }, names);
}

function getFocusedRoute({ routes, index = routes.length - 1 }: State): OpenRoute {
  const focusedRoute = routes[index]!;
  // The second page of the sign-up needs the form on the first, which a reload clears. So it has the first one's
  // address.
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

/**
 * Picks the parameters for the path. Only their order identifies them there, so all after a missing one are left out.
 */
function pickPathParams(path: string, params: Params): Params {
  const names = getPathParamNames(path);
  const firstMissing = names.findIndex((name) => !isPrimitive(params[name]) || params[name] === '');
  const presentNames = firstMissing < 0 ? names : names.slice(0, firstMissing);
  return Object.fromEntries(presentNames.map((name) => [name, params[name]]));
}

/** Returns only the parameters that an address of this screen may contain, as pairs of name and value. */
const filterAllowedParams = ({ path, query }: LinkPath, params: Params) =>
  Object.entries(params).filter(([name]) => query.includes(name) || getPathParamNames(path).includes(name));

/** Returns the address of the focused screen. The browser shows it, and opens the screen again after a reload. */
export function getScreenAddress(state: State): string {
  const { names, params } = locateScreen(getFocusedRoute(state));
  const linkPath = LINK_PATHS.find(({ navigators, route }) => [...navigators, route].join() === names.join());
  if (!linkPath) return `/${names.join('/')}`;
  // Browsers store addresses, and users share them. So they must not contain tokens or other secrets.
  const maskedParams = maskSecrets(params) as Params;
  const pathParams = pickPathParams(linkPath.path, maskedParams);
  // Going back to the home must always work. React Navigation finds it in the browser's history by its exact address,
  // so that never has a query.
  const allowedParams = linkPath.route === RECOMMEND ? [] : filterAllowedParams(linkPath, maskedParams);
  const queryParams = allowedParams.filter(([name, value]) => {
    const isSecret = value !== params[name];
    // Leave out `false`: after a reload it would be the text "false", which counts as true.
    return !(name in pathParams) && isPrimitive(value) && value !== false && !isSecret;
  });
  const rootState = linkPath.navigators.reduceRight<PartialState<NavigationState>>(
    (innerState, name) => ({ routes: [{ name, state: innerState }] }),
    { routes: [{ name: linkPath.route, params: pathParams }] },
  );
  const query = Object.fromEntries(queryParams.map(([name, value]) => [name, String(value)]));
  return addQueryParams(getPathFromState(rootState, pathConfig), query);
}

/**
 * Finds the screen for an address, and the screen's parameters. It ignores parameters that `LINK_PATHS` doesn't list.
 */
export const readScreenAddress: typeof getStateFromPath = (path, options) => {
  const state = getStateFromPath(path, options);
  const route = state && (findFocusedRoute(state) as { name: string; params?: Params; path?: string });
  const linkPath = LINK_PATHS.find((each) => each.route === route?.name);
  if (!route || !linkPath) return state;
  if (route.params) {
    route.params = Object.fromEntries(
      filterAllowedParams(linkPath, route.params).map(([name, parsed]) => {
        // If the query has the same name twice, React Navigation returns an array. Use the first value then.
        const singleValue = Array.isArray(parsed) ? null : parsed;
        const value = singleValue ?? getParamValueByName(name, path) ?? undefined;
        const isUnknownChoice = linkPath.choices?.[name]?.includes(value) === false;
        return [name, isUnknownChoice ? undefined : value];
      }),
    );
  }
  // React Navigation would show `path` in the address bar while the screen is open. Without this field it calls
  // `getScreenAddress`, which leaves out secrets.
  if (maskSecrets(path) !== path) delete route.path;
  return state;
};
