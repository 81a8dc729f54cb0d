import type { Role, Route, ServiceRequest } from './http';

const segmentsOf = (path: string) => path.split('/').filter(Boolean);

/**
 * Compares a path with the pattern of a route, such as "car/:id". Returns the parameters, or null if the path doesn't
 * match. A "*" at the end of the pattern matches the whole rest of the path, which can be empty.
 */
function matchPath(pattern: string, path: string): Record<string, string> | null {
  const patternSegments = segmentsOf(pattern);
  const pathSegments = segmentsOf(path).map((segment) => decodeURIComponent(segment));
  const params: Record<string, string> = {};
  for (const [index, segment] of patternSegments.entries()) {
    if (segment === '*') return { ...params, rest: pathSegments.slice(index).join('/') };
    const value = pathSegments[index];
    if (value === undefined) return null;
    if (segment.startsWith(':')) params[segment.slice(1)] = value;
    else if (segment !== value) return null;
  }
  return pathSegments.length === patternSegments.length ? params : null;
}

/**
 * Finds the route for a request. If several routes match, the most exact one wins: "list" before ":id", and both before
 * "*". The order of the routes doesn't matter.
 */
export function findRoute(routes: Route[], role: Role, { method, url }: ServiceRequest) {
  // A HEAD request gets the same answer as GET. Node leaves out the body by itself.
  const routeMethod = method === 'HEAD' ? 'GET' : method;
  const [best] = routes
    .filter((route) => route.role === role && route.method === routeMethod)
    .flatMap((route) => {
      const params = matchPath(route.path, url.pathname);
      if (!params) return [];
      const vagueness = route.path.endsWith('*') ? 100 : Object.keys(params).length;
      return [{ route, params, vagueness }];
    })
    .sort((one, other) => one.vagueness - other.vagueness);
  return best;
}
