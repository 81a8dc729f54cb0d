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

type State = NavigationState | Omit<PartialState<NavigationState>, 'stale'>;
type OpenRoute = State['routes'][number];
type Params = Record<string, unknown>;

/** The names from the root down to the screen in front, and that screen's parameters. */
export function locate(route: OpenRoute, above: readonly string[] = []): { names: string[]; params: Params } {
  const names = [...above, route.name];
  if (route.state) return locate(frontRoute(route.state), names);
  const params = (route.params ?? {}) as Params;
  // A navigator that has not rendered yet still holds its screen as a parameter.
  if (typeof params.screen !== 'string') return { names, params };
  return locate({ name: params.screen, params: params.params as Params | undefined }, names);
}

function frontRoute({ routes, index = routes.length - 1 }: State): OpenRoute {
  const front = routes[index]!;
  // A reload forgets the sign-up's form, so its second page has the address of the first.
  return (front.name === SIGN_UP_SECOND && routes[index - 1]) || front;
}

const isPlain = (value: unknown) => ['string', 'number', 'boolean'].includes(typeof value);

const listSegments = (path: string) =>
  path
    .split('/')
    .filter((segment) => segment.startsWith(':'))
    .map((segment) => segment.replace(/[:?]/g, ''));

/** Path segments are told apart by their place, so none can follow one that is missing. */
function pickSegments(path: string, params: Params): Params {
  const names = listSegments(path);
  const firstGap = names.findIndex((name) => !isPlain(params[name]) || params[name] === '');
  const filled = firstGap < 0 ? names : names.slice(0, firstGap);
  return Object.fromEntries(filled.map((name) => [name, params[name]]));
}

/** The parameters that the row lets an address bring. */
const pickBrought = ({ path, query }: LinkPath, params: Params) =>
  Object.entries(params).filter(([name]) => query.includes(name) || listSegments(path).includes(name));

/** The address that the browser shows for the screen in front: loading it opens that screen again. */
export function getScreenAddress(state: State): string {
  const { names, params } = locate(frontRoute(state));
  const row = LINK_PATHS.find(({ through, route }) => [...through, route].join() === names.join());
  if (!row) return `/${names.join('/')}`;
  // The browser keeps its addresses, and people pass them on: no secret may stand in one.
  const masked = maskSecrets(params) as Params;
  const segments = pickSegments(row.path, masked);
  // The way back finds the home by its address, wherever its visitor has come from.
  const others = (row.route === RECOMMEND ? [] : pickBrought(row, masked)).filter(
    // `false` would come back from the address as a text, which counts as true.
    ([name, value]) => !(name in segments) && isPlain(value) && value !== false && value === params[name],
  );
  const root = row.through.reduceRight<PartialState<NavigationState>>(
    (state, name) => ({ routes: [{ name, state }] }),
    { routes: [{ name: row.route, params: segments }] },
  );
  const query = Object.fromEntries(others.map(([name, value]) => [name, String(value)]));
  return addQueryParams(getPathFromState(root, pathConfig), query);
}

/** The reverse. A segment that had to go into the query is taken from there. */
export const readScreenAddress: typeof getStateFromPath = (path, options) => {
  const state = getStateFromPath(path, options);
  const route = state && (findFocusedRoute(state) as { name: string; params?: Params; path?: string });
  const row = LINK_PATHS.find((one) => one.route === route?.name);
  if (!route || !row) return state;
  if (route.params) {
    route.params = Object.fromEntries(
      pickBrought(row, route.params).map(([name, given]) => {
        // A name that comes twice arrives as a list: the first value counts.
        const value = (Array.isArray(given) ? null : given) ?? getParamValueByName(name, path) ?? undefined;
        return [name, row.choices?.[name]?.includes(value) === false ? undefined : value];
      }),
    );
  }
  // The browser goes on showing the address that a route came by. One with a secret in it is forgotten.
  if (maskSecrets(path) !== path) delete route.path;
  return state;
};
