import type { Role, Route, ServiceRequest } from './http';

const segmentsOf = (path: string) => path.split('/').filter(Boolean);

/** The parameters if the path fits the pattern. A last segment "*" fits whatever is left, also nothing. */
function matchPath(pattern: string, path: string): Record<string, string> | null {
  const wanted = segmentsOf(pattern);
  const given = segmentsOf(path).map((segment) => decodeURIComponent(segment));
  const params: Record<string, string> = {};
  for (const [index, segment] of wanted.entries()) {
    if (segment === '*') return { ...params, rest: given.slice(index).join('/') };
    const value = given[index];
    if (value === undefined) return null;
    if (segment.startsWith(':')) params[segment.slice(1)] = value;
    else if (segment !== value) return null;
  }
  return given.length === wanted.length ? params : null;
}

/** The most exact route wins, whatever the order of the features: "list" before ":id", and both before "*". */
export function findRoute(routes: Route[], role: Role, { method, url }: ServiceRequest) {
  // As on any web server, HEAD is answered like GET. Node leaves the body out.
  const asked = method === 'HEAD' ? 'GET' : method;
  const [best] = routes
    .filter((route) => route.role === role && route.method === asked)
    .flatMap((route) => {
      const params = matchPath(route.path, url.pathname);
      if (!params) return [];
      const vagueness = route.path.endsWith('*') ? 100 : Object.keys(params).length;
      return [{ route, params, vagueness }];
    })
    .sort((one, other) => one.vagueness - other.vagueness);
  return best;
}
